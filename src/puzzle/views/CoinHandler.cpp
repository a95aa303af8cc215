/*
 * Both SetData methods prepare a flight and leave the rest to Fly, which changes the size on the
 * way, calls back with the worth and destroys the coin.
 */
#include "puzzle/views/CoinHandler.h"

#include "foundation/Guard.h"

// The flight, and growth or shrinking toward its end.
static void Fly(Ref<SceneObject> coin, Tween flight, float seconds, float scale, float scaleSeconds, int count,
                std::function<void(int)> callback) {
  // The scaling ends together with the flight: in a flight of 1 second, 0.2 seconds of scaling
  // begin at 0.8. So scaleSeconds must not be more than seconds.
  Sequence::Begin()
      .Append(flight.Eased(Ease::InOutSine))
      .Insert(seconds - scaleSeconds, ScaleTo(coin, scale, scaleSeconds))
      .OnComplete([coin, count, callback = std::move(callback)] {
        // The callback comes while the coin still stands. The coin is tested afterwards, as it may
        // be gone by then.
        if (callback) callback(count);
        if (coin) World::Current().Destroy(*coin);
      });
}

void CoinHandler::SetData(Vec3 targetPosition, float destScale, int coinCount, std::function<void(int)> callback) try {
  const Ref<SceneObject> coin = &Object();
  Fly(coin, MoveInWorldTo(coin, targetPosition, 1), 1, destScale, 0.2f, coinCount, std::move(callback));
}
FAILS_WITH()

void ClearCoinHandler::SetData(Vec3 targetPosition, float scale, float destScale, int coinCount,
                               std::function<void(int)> callback, std::vector<Vec3> path) try {
  const Ref<SceneObject> coin = &Object();
  // A given path takes these 2 seconds and leaves the coin's size at the start alone; scale counts
  // only for a path made here.
  float seconds = 2;
  particle->SetActive(!path.empty());
  if (path.empty()) {
    engine::Random& random = World::Current().random;
    seconds = random.Range(1.5f, 2.0f);
    const Vec3 place = coin->WorldPosition();
    path = {place + Vec3{0, 0, -10}, place + Vec3{random.Range(-2.0f, 2.0f), 2, -20}, targetPosition + Vec3{0, 0, -10}};
    coin->SetScale(scale);
  }
  Fly(coin, FollowPath(coin, std::move(path), seconds), seconds, destScale, 0.3f, coinCount, std::move(callback));
}
FAILS_WITH()
