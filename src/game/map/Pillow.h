#pragma once
#include "engine/draw/Renderer.h"
#include "engine/motion/Tween.h"
#include "game/assets/IAssetFactory.h"
#include "game/library/map/LevelLibrary.h"
#include "game/map/MapClickableItem.h"

namespace game::map {

// What all nodes look like.
struct PillowAssets {
    PillowAssets();
    engine::SpritePtr GetNumber(char digit) const { return _digitSprites.at(static_cast<size_t>(digit - '0')); }

    std::shared_ptr<const engine::Material> UnlockedMaterial, LockedMaterial;
    engine::SpritePtr SimplePillowSprite;

private:
    std::vector<engine::SpritePtr> _digitSprites;
};

// The parts of a node, as the template of its map has them.
class DataPillow final : public engine::Component {
public:
    void Fields(engine::FieldList& list) override;
    engine::Ref<engine::Object> PillowTransform;      // the part that grows under a finger
    std::vector<engine::Ref<engine::Object>> Starts;  // the stars that can be seen, in their order
    // The digits of the level's number, from the left.
    std::vector<engine::Ref<engine::SpriteRenderer>> NumbersRenderer;
    engine::Ref<engine::SpriteRenderer> PillowRenderer;
};

// One level on the map.
class Pillow final : public MapClickableItem, public engine::PointerExitHandler {
public:
    void Load(std::shared_ptr<const PillowAssets> assets, library::Row<library::LevelLibItem> level);

    const library::LevelLibItem& LibItem() const { return *_libItem; }
    bool IsLastUnlockedLevel() const;
    bool IsLastPlayedLevel() const;
    engine::Vec2 Middle() const;  // of all that is to be seen there: the stars, or the cat

    void Show() override;
    void OnUpdate() override;
    void OnClick() override;

    void OnPointerEnter(const engine::PointerEvent& event) override;
    void OnPointerExit(const engine::PointerEvent& event) override;
    void OnPointerClick(const engine::PointerEvent& event) override;

private:
    struct Progress {
        bool isLastUnlocked = false, isLastCompleted = false, isLastPlayed = false;
    };
    Progress CurrentProgress() const;
    void ShowNumber();
    size_t CountStars() const;
    void ShowStars();
    void SetMaterial(const engine::Material& material);
    void PlayStars();
    void PlayUnlocking();
    void ScaleBodyTo(float scale, float seconds);

    std::shared_ptr<const PillowAssets> _assets;
    library::Row<library::LevelLibItem> _libItem;
    engine::Ref<DataPillow> _data;
    float _scale = 1;  // the size of the node's body at rest
    Progress _before, _now;
    engine::Tween _clickTween, _unlocking;
};

}  // namespace game::map
