#pragma once

#include "events/LiveEvent.h"
#include "outgame/PlateBanner.h"

class CountdownText;
namespace engine {
class Text;
}

// The sign of a live event, whose object bears its name. What levels have brought hops in when the player comes home.
class EventSign : public PlateBanner, public IMoveDestination {
 public:
  void OnLobbyEnter() override;
  void OnLobbyExit() override;
  void ForceRefresh() override;
  // Stands in its row whether the lobby shows it or not.
  void ShowInRow();
  Routine CoCollect(int begunBefore) override;
  bool HasPresent() const override { return Look().isFull; }

  Vec3 GetPosition() const override { return Object().WorldPosition(); }
  Routine CoShowArriveEffect(int) override;

  virtual void OnClickBanner();

 protected:
  LiveEvent& GetEvent() const;
  virtual LiveEvent::Sign Look() const { return GetEvent().GetSign(); }
  void Draw();

 private:
  Routine CoAwaitEnd(engine::Date end);
  Routine CoReceive(int count, int begunBefore);
  Routine CoGrowTo(float share);
  void ShowPlace(const std::string& text);
  Routine CoTurnPlace();

  std::string place_;  // that is shown, or on its way
  Routine turning_, awaiting_;

  Ref<engine::Image> drawing, front, fill;
  std::vector<Ref<engine::Image>> items;  // what levels bring to it
  Ref<CountdownText> count;
  Ref<engine::Text> place, gainCount;
  Ref<SceneObject> gain, lock;
  BOOST_DESCRIBE_CLASS(EventSign, (PlateBanner), (OnClickBanner), (),
                       (drawing, front, fill, items, count, place, gainCount, gain, lock))
};
