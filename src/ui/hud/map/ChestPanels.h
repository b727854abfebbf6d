#pragma once
#include "engine/canvas/Label.h"
#include "engine/motion/Animator.h"
#include "game/library/rewards/ChestsLibrary.h"
#include "ui/components/IconButton.h"
#include "ui/components/bars/AutoeventProgressbar.h"
#include "ui/framework/HintPopup.h"
#include "ui/framework/OnScreen.h"
#include "ui/hud/SidePanel.h"

namespace ui {

// A chest beside the map, and how far the player is from opening it. A full one is opened by a tap.
class ChestPanel : public SidePanel {
public:
    IconButton& ChestButton() const { return *_chestBtn; }
    bool CanTakeDrop() const;

    void Load() override;
    void Show() override;
    void AttachListeners() override;
    void Fields(engine::FieldList& list) override;

protected:
    using EChestType = game::library::EChestType;
    explicit ChestPanel(EChestType type) : _type(type) {}

    virtual std::string Title() const = 0;
    virtual bool CanShow() const = 0;
    virtual Event<>& OnTaken() const = 0;
    virtual void OpenWindow() const = 0;  // opens the window that says what is missing
    // Whether the chest was full when the panel last showed it: the difference is animated.
    virtual bool WasReady() const = 0;
    virtual void Remember() const = 0;
    virtual void ShowLastProgress() = 0;
    virtual engine::Tween AnimateProgress() = 0;

    void PlayShowAnimation(core::Action onDone) override;
    void PlayHideAnimation(core::Action onDone) override;

    engine::Ref<engine::Label> _counter;

private:
    void OnChestClick();
    void OnPrizeTaken();
    void OpenChest();

    const EChestType _type;
    engine::Ref<IconButton> _chestBtn;
    engine::Ref<HintOnPointer> _hint;
    engine::Ref<engine::Label> _takePrizeText;
    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Object> _chestRect;
    engine::Tween _progress;
    bool _isOpening = false;
};

// A chest that waits at every so many levels.
class ChestForLevelPanel final : public ChestPanel {
public:
    OnScreen<ChestForLevelPanel> onScreen{this};
    ChestForLevelPanel() : ChestPanel(EChestType::levelProgress) {}

private:
    std::string Title() const override;
    bool CanShow() const override;
    Event<>& OnTaken() const override;
    void OpenWindow() const override;
    bool WasReady() const override;
    void Remember() const override;
    void ShowLastProgress() override;
    engine::Tween AnimateProgress() override;
};

// A chest that the stars of won levels fill.
class ChestForStarsPanel final : public ChestPanel {
public:
    OnScreen<ChestForStarsPanel> onScreen{this};
    ChestForStarsPanel() : ChestPanel(EChestType::stars) {}
    void Fields(engine::FieldList& list) override;

private:
    std::string Title() const override;
    bool CanShow() const override;
    Event<>& OnTaken() const override;
    void OpenWindow() const override;
    bool WasReady() const override;
    void Remember() const override;
    void ShowLastProgress() override;
    engine::Tween AnimateProgress() override;
    static float PartOf(int stars);

    engine::Ref<AutoeventProgressbar> _progressBar;
};

}  // namespace ui
