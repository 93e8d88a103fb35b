/*
 * Checks how far above the finger the picker holds its tools. It creates the component by its type
 * name, because the class is local to its own source file.
 */
#include "engine/assets/scene.h"
#include "engine/objects/object.h"
#include "levels/toolkit/carry/picker_preset.h"
#include "levels/toolkit/stage_test.h"

namespace {

using CatBathTools = OnStage;

TEST_F(CatBathTools, EachToolHasItsOwnHeightAboveTheFinger) {
  Component* hand = inside::Object::Make(*inside::Object::Of(stage), {inside::ComponentType("CatBathToolDragScript")});
  static_cast<PickerPreset*>(hand)->Init();
  Frames(1);
  // The name maoJin is not in the picker's list, so that node stays at height 0.
  for (auto [name, height] : {std::pair("TiMaoDao", 3.5f), {"HuaSa", 0.5f}, {"maoJin", 0.f}}) {
    Node tool = AddNode(name, {0, 0});
    Press({0, 0});
    ExpectNear(tool.Position(), {0, height});
    Lift();
    // Otherwise this tool would still lie under the next press.
    tool.Hide();
  }
}

}  // namespace
