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
        // The question's row; null: the tables have it no more.
        game::library::Row<game::library::RateUsWindowLibItem> item;
        game::player::Drops reward;
        core::Action onDone;
        bool isAnswered = false;
        bool isRewarded = false;  // whether a reward is being taken, which then goes on
    };
    struct BaseRateUsWindowArgs final : IWindowArgs {
        std::shared_ptr<Question> question;
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

protected:
    void SetTexts(const std::string& title, const std::string& description);
    const Question& Asked() const { return *_question; }
    void OnRateBtnClick(int rate);  // the player has given so many stars, 1 to 5

private:
    void OnBadRate(int rate) const;
    bool OpenNative(int rate) const;  // asks for the store's own review, if the row says so; true if it was asked for
    void MoveToStore(int rate) const;
    void GiveReward();

    engine::Ref<engine::Label> _title, _description;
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

    engine::Ref<IconButton> _badBtn, _goodBtn;  // two thumbs, down and up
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
};

bool HasRateUsWindow();  // whether the player's controller has named one
// Opens it, if there is one. `onDone` comes once that is over.
void OpenRateUsWindowByType(core::Action onDone);
RateUsReviewWindow& OpenRateUsReviewWindow(bool useQueue = true);

}  // namespace ui
