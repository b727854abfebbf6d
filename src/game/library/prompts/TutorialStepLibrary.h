#pragma once
#include <optional>
#include <string_view>

#include "game/library/BaseLibrary.h"
#include "game/shared/Tutorial.h"

namespace game::library {

struct TutorialStepLibItem : BaseLibItem {
    // The number in the `params` of a trigger or an object, with blanks around it or a sign; nothing if it is none.
    static std::optional<int> NumberIn(std::string_view params);

    struct Trigger {
        shared::TutorialTrigger typeId{};
        std::string params;  // such as a level's number, or the step that has to be finished
        FIELDS(typeId, params)
    };
    enum class TextLayout { Right = 0, Left = 1 };
    enum class VAlign { Top = 0, Center = 1, Bottom = 2 };
    struct Padding {
        int x = 0, y = 0;
        FIELDS(x, y)
    };
    struct Layout {
        TextLayout textLayout{};
        VAlign vAlign{};
        Padding padding;
        FIELDS(textLayout, vAlign, padding)
    };
    struct Bubble {
        std::string text;
        Layout hLayout, vLayout;  // on a screen that lies, and on one that stands
        FIELDS(text, hLayout, vLayout)
    };
    struct Obj {
        shared::TutorialObject typeId{};
        std::string params;  // such as a boost's id
        FIELDS(typeId, params)
    };

    Trigger trigger;
    bool m3Mode = false;  // whether the step is played on the board
    Bubble bubble;
    Obj object;
    bool actionMode = false;  // whether the step ends only when the player has done what it shows
    bool hiderEnabled = false;
    FIELDS_AFTER(BaseLibItem, trigger, m3Mode, bubble, object, actionMode, hiderEnabled)
};

// Steps follow each other: one that waits for another to be finished names it in its trigger.
class TutorialStepLibrary final : public BaseItemListLibrary<TutorialStepLibrary, TutorialStepLibItem> {
public:
    using BaseItemListLibrary::BaseItemListLibrary;
    bool IsValid(const std::vector<TutorialStepLibItem>& steps) const override;

    Row<TutorialStepLibItem> FindItemByTrigger(shared::TutorialTrigger trigger, const std::string& triggerParams) const;
    // The steps that follow each other from this one on; throws if they run in a circle.
    Items EnumerateChainedItems(const Row<TutorialStepLibItem>& initialItem) const;

    // The id of the boost that the level teaches; nothing if it teaches none.
    std::optional<int> HasBoostTutorialForUsualLevel(int levelNum) const;
    std::optional<int> HasStartBoostTutorialForUsualLevel(int levelNum) const;  // the same for boosts to begin it with

private:
    std::optional<int> FindBoost(shared::TutorialTrigger trigger, int levelNum, shared::TutorialObject button) const;
};

}  // namespace game::library
