/*
 * Looks up the widgets that a scene file lists by name, and derives field names and widget types
 * from the names of nodes. Both naming rules share one table of prefixes: IsValidBind splits a
 * name at its underscores and looks up each prefix, while IsValidBindAllowUnderline compares the
 * start of the name and leaves it whole. Results are appended to the caller's lists, so several
 * nodes can be collected in the same two lists.
 */
#include "stock/ui/auto_bind.h"

ComponentAutoBindTool::ComponentAutoBindTool() {
  // Each name takes one place in the list, in the scene's order. GetBindComponent(0) therefore
  // means the first name, and reordering the names changes what the indices refer to.
  for (const std::string& name : std::vector<std::string>(FromScene("names"))) nodes_.push_back(Child(name));
}
COMPONENT(ComponentAutoBindTool);

namespace {

struct Prefix {
  std::string_view letters, kind;
};
constexpr Prefix prefixes[] = {{"m_sprite", "Sprite"},
                               {"m_trans", "Node"},
                               {"m_animation", "Clip"},
                               {"m_animator", "Puppet"},
                               {"m_rect", "ScreenRect"},
                               {"m_canvas", "Canvas"},
                               {"m_group", "Group"},
                               {"m_vgroup", "Column"},
                               {"m_hgroup", "Row"},
                               {"m_ggroup", "Grid"},
                               {"m_btn", "Button"},
                               {"m_pressingbtn", "HoldButton"},
                               {"m_uiBtn", "ButtonHandler"},
                               {"m_img", "Image"},
                               {"m_rawimg", "Picture"},
                               {"m_txt", "Text"},
                               {"m_tmpui", "Label"},
                               {"m_emoji", "EmojiText"},
                               {"m_input", "TextInput"},
                               {"m_selfinput", "OwnTextInput"},
                               {"m_slider", "Slider"},
                               {"m_mask", "Mask"},
                               {"m_mask2d", "Window"},
                               {"m_tog", "Switch"},
                               {"m_tgroup", "SwitchGroup"},
                               {"m_scrollbar", "ScrollBar"},
                               {"m_scrollrect", "ScrollView"},
                               {"m_drop", "DropDown"},
                               {"m_event", "Widget"},
                               {"m_NonDraw", "HitArea"},
                               {"m_Progress", "ProgressBar"},
                               {"m_HLoopScroll", "HorizontalPagedList"},
                               {"m_VLoopScroll", "VerticalPagedList"},
                               {"m_sfimg", "SlicedImage"},
                               {"m_roundRect", "RoundedArea"},
                               {"m_remoteimg", "RemoteImage"},
                               {"m_loopScrollRect", "PagedList"}};

// Returns false in every case, so that a rule can log and refuse in one statement.
bool Refuse(const std::string& name, const std::string& part = "") {
  LogError(name + "的命名中" + part + "不存在对应的组件类型，绑定失败 (no kind of widget is called so)");
  return false;
}

}  // namespace

// Yields one field for each prefix, all with the same ending. "m_btn_m_img_Close" has its last
// underscore at 11: the first round takes "m_btn" and adds "m_btn_Close" as a Button, the second
// starts at 6 and adds "m_img_Close" as an Image. Then begin is 12, beyond the last underscore,
// and the loop ends.
bool DefaultAutoBindRuleHelper::IsValidBind(Node node, Names& fields, Names& kinds) const {
  const std::string name = node.Name();
  size_t last = name.rfind('_');
  // A name without an underscore is an ordinary node, so it is passed over without a message.
  if (last == name.npos) return false;
  for (size_t begin = 0; begin <= last;) {
    // The underscore in "m_" belongs to the prefix
    bool hasOwnUnderline = name.compare(begin, 2, "m_") == 0 && begin + 1 < last;
    size_t end = name.find('_', hasOwnUnderline ? begin + 2 : begin);
    std::string part = name.substr(begin, end - begin);
    auto prefix = std::ranges::find(prefixes, std::string_view(part), &Prefix::letters);
    if (prefix == std::end(prefixes)) return Refuse(name, part);
    fields.push_back(part + name.substr(last));
    kinds.emplace_back(prefix->kind);
    begin = end + 1;
  }
  return true;
}

bool DefaultAutoBindRuleHelper::IsValidBindAllowUnderline(Node node, Names& fields, Names& kinds) const {
  const std::string name = node.Name();
  if (!name.starts_with("m_")) return false;
  // The name isn't split here, so the rest may contain underscores: "m_btn_Close_Big" becomes one
  // Button field of that name.
  auto prefix = std::ranges::find_if(prefixes, [&](const Prefix& each) { return name.starts_with(each.letters); });
  if (prefix == std::end(prefixes)) return Refuse(name);
  fields.push_back(name);
  kinds.emplace_back(prefix->kind);
  return true;
}
