/*
 * Keeps one instance of each popup by its name, made of a template or taken from a pool, and gives
 * its PopupHandler to the manager. Destroying takes the entry out first, then destroys the object
 * or returns it to its pool. For a name without an instance it says false, by which the manager
 * knows to keep its own entry.
 */
#include "spare/popups/PopupMemoryPolicy.h"

#include "engine/data/Resources.h"
#include "engine/ui/Templates.h"
#include "spare/popups/PopupHandler.h"
#include "utilities/ObjectPoolManager.h"

using Instances = std::map<std::string, Ref<SceneObject>>;

template <class Make>
static Ref<PopupHandler> Find(Instances& instances, const std::string& popupName, Make make) {
  // An unknown name gets an empty entry here, and an instance whose object is gone reads as empty
  // too: both are made anew. If that fails, the next call tries again.
  Ref<SceneObject>& popup = instances[popupName];
  if (!popup) popup = make();
  return popup ? popup->Get<PopupHandler>() : Ref<PopupHandler>();
}

// The instance, which is forgotten.
static Ref<SceneObject> Take(Instances& instances, const std::string& popupName) {
  const auto node = instances.extract(popupName);
  return node ? node.mapped() : Ref<SceneObject>();
}

Ref<PopupHandler> PopupInstantiatePolicy::LoadPopup(const std::string& popupName) {
  if (!popupParent_) {
    popupParent_ = &World::Current().Make("Popup Parent");
    World::Current().Keep(*popupParent_);
  }
  return Find(popupInstances_, popupName, [&] { return engine::Templates::Make(popupName, popupParent_, false); });
}

// Once they are really gone, and not in the frame in which the next one opens.
static Task<> FreeWhatTheyHeld() {
  co_await Seconds(0.2f);
  engine::Resources::FreeUnused();
}

bool PopupInstantiatePolicy::DestroyPopup(const std::string& popupName) {
  const Ref<SceneObject> popup = Take(popupInstances_, popupName);
  if (!popup) return false;
  World::Current().Destroy(*popup);
  // True at the 5th, 10th, 15th and so on.
  if (++destroyedCount_ % 5 == 0) FreeWhatTheyHeld().Forget();
  return true;
}

Ref<PopupHandler> PopupPoolPolicy::LoadPopup(const std::string& popupName) {
  return Find(popupInstances_, popupName, [&] {
    const Ref<SceneObject> popup = ObjectPoolManager::Instance()->GetObject(popupName, {});
    if (popup) popup->SetActive(false);
    return popup;
  });
}

bool PopupPoolPolicy::DestroyPopup(const std::string& popupName) {
  const Ref<SceneObject> popup = Take(popupInstances_, popupName);
  if (popup) ObjectPoolManager::Instance()->ReturnObject(popup);
  return bool(popup);
}
