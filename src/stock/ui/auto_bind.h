// Accesses widgets by their index in a list, and derives widget types from node names.
#ifndef STOCK_UI_AUTO_BIND_H
#define STOCK_UI_AUTO_BIND_H

#include "engine/engine.h"

// The list is defined in the screen's scene file: "ComponentAutoBindTool": { "names": ["Body", "Close"] }
class ComponentAutoBindTool : public Component {
 public:
  ComponentAutoBindTool();

  // Logs an error and returns an empty Ref if the index is invalid or the widget isn't a T.
  template <class T> Ref<T> GetBindComponent(int index) const {
    bool isListed = index >= 0 && index < int(nodes_.size());
    Ref<T> widget = isListed ? nodes_[index].Get<T>() : nullptr;
    if (!widget) LogError(isListed ? "类型无效 (it is of another type)" : "索引无效 (the list is shorter)");
    return widget;
  }

 private:
  std::vector<Node> nodes_;
};

// For tools that generate such lists. Both functions return whether the node is bound, and append its fields and their
// types.
struct IAutoBindRuleHelper {
  using Names = std::vector<std::string>;
  virtual ~IAutoBindRuleHelper() = default;
  virtual bool IsValidBind(Node node, Names& fields, Names& kinds) const = 0;
  virtual bool IsValidBindAllowUnderline(Node node, Names& fields, Names& kinds) const = 0;
};

// The prefix of a node's name determines its type: "m_btn_Close" is a Button.
struct DefaultAutoBindRuleHelper : IAutoBindRuleHelper {
  // Also accepts several prefixes: "m_btn_m_img_Close"
  bool IsValidBind(Node node, Names& fields, Names& kinds) const override;
  // The whole name becomes the field's name
  bool IsValidBindAllowUnderline(Node node, Names& fields, Names& kinds) const override;
};

#endif
