#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"
#include "engine/motion/Tween.h"
#include "game/player/rewards/Drops.h"

namespace ui {

// One thing of a reward: its picture with how many there are.
class DropGroup : public engine::Component {
public:
    Event<> OnShow, OnHide;  // told when the animation has ended

    const game::player::DropItem& DropItem() const { return _dropItem; }
    engine::Picture& Image() const { return *_image; }

    void Load(const game::player::DropItem& drop, bool showCount = true, const std::string& ahead = "");
    void LoadOneDrop(const game::player::Drops& drops, bool showCount = true, const std::string& ahead = "");

    virtual void PrepareForAnimation();  // hides the thing until it is shown
    virtual void Show();
    virtual void ShowFromChestDrop();  // shows the thing at once, where another picture of it has just landed
    void Hide();
    void ClearAnimation() { _sequence.Kill(); }

    void Fields(engine::FieldList& list) override;

private:
    void Play(engine::Tween animation, const Event<>& onDone);

    engine::Ref<engine::Picture> _image;
    engine::Ref<engine::Label> _count;
    game::player::DropItem _dropItem;
    engine::Tween _sequence;
};

// The same where a reward is handed over: rays and sparks stand behind it, gold ones behind money.
class RewardDropGroup final : public DropGroup {
public:
    void Load(const game::player::DropItem& drop, bool showCount, bool isMoneyDrop);
    void PrepareForAnimation() override;
    void Show() override;
    void ShowFromChestDrop() override;
    void SetScale(float scale);  // enlarges the thing a little, and what shines behind it so many times
    void OffParticles();         // ends the particles, and the rays

    void Fields(engine::FieldList& list) override;

private:
    const engine::Ref<engine::Object>& Rays() const { return _isMoneyDrop ? _moneyRays : _dropRays; }
    void ShowRays();

    engine::Ref<engine::Object> _moneyRays, _dropRays;
    bool _isMoneyDrop = false;
};

}  // namespace ui
