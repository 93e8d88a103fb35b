// Widgets by their place in a list, and the rule by which a thing's name says what it is there.
#ifndef STOCK_UI_AUTO_BIND_H
#define STOCK_UI_AUTO_BIND_H

#include "engine/engine.h"

// The list stands in a screen's text: "ComponentAutoBindTool": { "names": ["Body", "Close"] }
class ComponentAutoBindTool : public Component {
 public:
  ComponentAutoBindTool();

  // An error, and nothing, if there is none or it is no T
  template <class T> Ref<T> GetBindComponent(int index) const {
    bool isListed = index >= 0 && index < int(things_.size());
    Ref<T> widget = isListed ? things_[index].Get<T>() : nullptr;
    if (!widget) LogError(isListed ? "类型无效 (it is of another type)" : "索引无效 (the list is shorter)");
    return widget;
  }

 private:
  std::vector<Node> things_;
};

// For tools that write such lists. Both say whether the thing is bound, and add its fields and their kinds.
struct IAutoBindRuleHelper {
  using Names = std::vector<std::string>;
  virtual ~IAutoBindRuleHelper() = default;
  virtual bool IsValidBind(Node thing, Names& fields, Names& kinds) const = 0;
  virtual bool IsValidBindAllowUnderline(Node thing, Names& fields, Names& kinds) const = 0;
};

// A name begins with the kind of its thing: "m_btn_Close".
struct DefaultAutoBindRuleHelper : IAutoBindRuleHelper {
  bool IsValidBind(Node thing, Names& fields, Names& kinds) const override;  // or with several: "m_btn_m_img_Close"
  bool IsValidBindAllowUnderline(Node thing, Names& fields, Names& kinds) const override;  // all of it is the field
};

#endif
