/*
 * In place of the built sw.js, this takes the app's worker and what it keeps away from every phone. Without any sw.js,
 * phones would go on showing the last build.
 */
self.addEventListener('install', () => self.skipWaiting())
self.addEventListener('activate', (event) => event.waitUntil(leave()))

async function leave() {
  const kept = (await caches.keys()).filter((name) => name.startsWith('app '))
  await Promise.all(kept.map((name) => caches.delete(name)))
  await self.registration.unregister()
  // Where somebody is in the app is known only there.
  for (const page of await self.clients.matchAll()) page.navigate('/?again')
}
