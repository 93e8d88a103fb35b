/*
 * Builds the puppet from the scene named by an id plus "Pet" or "Egg" and plays clips on it by
 * name, so ShowPet has to run before any call that plays a clip on that puppet.
 */
#include "pets/PetsView/spine_manager.h"

#include "engine/store/enum_names.h"
#include "game/game_config.h"

void SpineManager::ShowPet(const std::string& id, bool isEgg) {
  puppet_.Destroy();
  puppet_ = object.CreateFrom(id + (isEgg ? "Egg" : "Pet")).Get<Puppet>();
}

void SpineManager::PlayAnimationByAniName(SpineAniName clip) { puppet_->Play(NameOf(clip), Looping); }

Awaitable SpineManager::PlayAnimationByStringAndNameId(ItemType type, SpineAniName clip, const std::string& nameId) {
  auto put = [&](std::string_view slot, const char* ending) {
    // A slot that the puppet lacks is skipped, and an empty nameId leaves the slot's image as it
    // was.
    if (Node place = puppet_.Child(slot); place && !nameId.empty())
      place.SetSprite(GameConfig::PATH::PET_ANIMATION + std::string(NameOf(type)) + "/" + nameId + ending);
  };
  if (type == ItemType::Food) put("shiwu00", ".png"), put("shiwudi00", "di.png");
  if (type == ItemType::Water) put("yinliao00", ".png");
  if (type == ItemType::WashTool) put("pen00", ".png"), put("pendi00", "di.png");
  return puppet_->Play(NameOf(clip));
}

Awaitable SpineManager::ShowEggSpineAnimation(EggSkinName skin, int clip) {
  puppet_->SetSkin(NameOf(skin));
  if (clip % 2 == 0) return puppet_->Play(std::to_string(clip));
  // A loop has no end to wait for, so the caller gets an empty Awaitable.
  puppet_->Play(std::to_string(clip), Looping);
  return {};
}

void SpineManager::PlayHeartAnimation() {
  StopHeartAnimation();
  hearts_ = object.CreateFrom("PetHeart").Get<Puppet>();
  hearts_->Play("Play", Looping);
}

void SpineManager::StopHeartAnimation() { hearts_.Destroy(); }
