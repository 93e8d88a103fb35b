// Controls and counters for a claw machine that runs without a level's overlay.
#ifndef STOCK_LEVELS_CATCH_PANEL_CATCH_PANEL_H
#define STOCK_LEVELS_CATCH_PANEL_CATCH_PANEL_H

#include "levels/arcade/CatchDoll/claw.h"

namespace Catch {

// The order is also the index into CatchPanel::amounts_, so a new type needs a text at the same
// position there.
enum class PropType { Coin, Gem, Ticket };

struct PropData {
  PropType type = PropType::Coin;
  int propNum = 0;
};

struct PropItem : Component {  // a prize inside a ball
  PropData propData;
};

struct BubbleItemData {
  PropType type = PropType::Coin;
  Vec pos, scale;
};

struct CatchData {
  int coinNum = 0, gemNum = 0, ticketNum = 0, clawCount = 0;
  std::vector<BubbleItemData> itemDatas = {};
  // Looks at the three prize counts alone: remaining tries and entries in itemDatas don't make the
  // data count as filled.
  bool IsEmpty() const { return coinNum == 0 && gemNum == 0 && ticketNum == 0; }
};

class DataMgr : public Component {
 public:
  // A later instance takes the place of the earlier one and brings its own catchData, so counts
  // gathered before are no longer reached through Instance().
  DataMgr() { instance_ = this; }
  static Ref<DataMgr> Instance() { return instance_; }  // the instance created last

  CatchData catchData = {.clawCount = FromScene("clawCount", 3)};
  // Read once, when the panel creates its icons. A later change adds or removes none.
  int maxClawCount = FromScene("maxClawCount", 3);

 private:
  static inline Ref<DataMgr> instance_;
};

class CatchPanel : public MachinePart {
 public:
  CatchPanel();

 private:
  void BeforeFirstFrame() override;
  void BindTestSwitch(std::string_view name, bool ClawController::* flag);
  void TakeExtraTry();
  void UpdateClawCount();
  void UpdatePropUI(PropData);

  Node clawRoot_ = Child("Tries"), clawIcon_ = Child("ImgClawIcon"), adsRoot_ = Child("Offer");
  std::array<Ref<Text>, 3> amounts_ = {Child("CoinText"), Child("GemText"), Child("TicketText")};
};

}  // namespace Catch
#endif
