#include "stock/levels/level_parts.h"

#include "foundation/other_helper.h"
#include "stock/foundation/texture_loader.h"

void SetToolWithFingerName(Ref<HTFingerDragScript> glove, const std::string& name) {
  if (draw::Picture picture = TextureLoader::LoadTexture("Res1/UI/NoseTool/" + name + ".pnng"))
    glove.SetSprite(picture);
}

void TranslateScreen(Node tool, Vec pixels) {
  Vec wanted = MainCamera()->ToScreen(tool.Position()) + pixels;
  tool.SetPosition(MainCamera()->ToWorld(QZCommon::OtherHelper::CheckoutToolPos(wanted)));
}

void FoldAround(Ref<FlipScript> film, Vec size) {
  const Vec scale = film.Parent().WorldScale();
  film->imageRect = Rect::Around(film.Position(), {size.x * scale.x, size.y * scale.y});
}

void ShowShades(Ref<Decoration> ornament, bool areShown) {
  for (Node outline : ornament->shade) outline.Show(areShown);
}

void OnlyShowCola(Ref<RowBoard> board) {
  for (Ref<Item> item : board.All<Item>())
    if (!item.NameContains("Single")) item.Hide();
}

Sequence PlayEyeDropsSound(const BookwormLevel&) {
  co_await 0.3s;
  PlaySound("eye_drop");
}
