#pragma once
#include "engine/canvas/Label.h"
#include "game/library/prompts/RateUsWindowLibrary.h"
#include "ui/components/IconButton.h"
#include "ui/components/SimpleTextButton.h"
#include "ui/components/rewards/DropGroup.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Asks how the player likes the game. What follows stands in the row that was chosen for him: the store, its own
// review, support, a reward.
class BaseRateUsWindow : public Window {
public:
    // What its twins share.
    struct Question {
        game::library::Row<game::library::RateUsWindowLibItem> item;  // null: the tables have it no more
        game::player::Drops reward;
        core::Action onDone;
        bool isAnswered = false;
        bool isRewarded = false;  // the reward that is being taken goes on
    };
    struct BaseRateUsWindowArgs final : IWindowArgs {
        std::shared_ptr<Question> question;
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

protected:
    void AttachListeners() override;
    void SetTexts(const std::string& title, const std::string& description);
    const Question& Asked() const { return *_question; }
    void OnRateBtnClick(int rate);  // 1 to 5

private:
    void OnBadRate(int rate) const;
    bool OpenNative(int rate) const;  // whether it was asked for
    void MoveToStore(int rate) const;
    void GiveReward();

    engine::Ref<engine::Label> _title, _description;
    engine::Ref<IconButton> _closeBtn;
    std::shared_ptr<Question> _question;
};

class RateUsDropWindow final : public BaseRateUsWindow {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;

    std::vector<engine::Ref<DropGroup>> _drops;
    std::vector<engine::Ref<IconButton>> _stars;
};

class RateUsStarsWindow final : public BaseRateUsWindow {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;

    engine::Ref<IconButton> _badBtn, _goodBtn;  // thumbs
};

class RateUsWithoutStarsWindow final : public BaseRateUsWindow {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;

    engine::Ref<SimpleTextButton> _badBtn, _goodBtn;
};

// Invites who isn't happy to write to us.
class RateUsReviewWindow final : public Window {
public:
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    void AttachListeners() override;

    engine::Ref<engine::Label> _title, _description;
    engine::Ref<SimpleTextButton> _tellBtn, _notNowBtn;
    engine::Ref<IconButton> _closeBtn;
};

// The window that the player's controller has named, if any. `onDone` comes once that is over.
void OpenRateUsWindowByType(core::Action onDone);
RateUsReviewWindow& OpenRateUsReviewWindow(bool useQueue = true);

}  // namespace ui
