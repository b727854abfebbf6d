/*
 * Builds single parts of the interface on the canvas's lower layer and fills them with sample
 * values, so that they can be looked at without playing up to them. A caller picks an entry of the
 * table, calls its function with the entry's own name, and hands the object to Remove when done.
 * Panels are made in the form that fits the screen and go through Load and Show; the smaller items
 * are made under their plain name and get their values straight from their component.
 */
#include "hud/Spares.h"

#include "game/assets/GameAssetsController.h"
#include "hud/States.h"
#include "ui/components/Countdown.h"
#include "ui/components/SettingGroup.h"
#include "ui/components/bars/ImageFilledProgressbar.h"
#include "ui/components/level/QuitLevelConditionItem.h"
#include "ui/components/rewards/PriceGroup.h"
#include "ui/framework/PopUpMessagePanel.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/social/PostItems.h"

namespace hud {

// The result is dereferenced at once, so the name has to be one that the main UI assets know, and
// both singletons must exist already.
static engine::Object& Make(const std::string& name) {
    engine::Object& layer = ui::UiCanvas::Instance()->UiLowerLayer();
    return *game::assets::GameAssetsController::Instance()->MainUi()->InstantiateObject(name, &layer);
}

// The form is picked at the moment of the call: after the screen turns, it takes another call to
// get the other one.
static engine::Object& ShowPanel(const std::string& name) {
    engine::Object& object = Make(Fitting(name));
    auto& panel = *object.Get<ui::Panel>();
    panel.Load();
    panel.Show();
    return object;
}

static engine::Object& ShowProgress(const std::string& name) {
    engine::Object& panel = ShowPanel(name);
    panel.Find("Bar")->Get<ui::ImageFilledProgressbar>()->SetValue(0.6f);
    return panel;
}

static engine::Object& ShowTimer(const std::string& name) {
    engine::Object& panel = ShowPanel(name);
    // The Countdown is a temporary that ends with this statement; nothing here keeps it to go on
    // updating the label.
    ui::Countdown().Show(*panel.Find("TimeLeft/Time")->Get<engine::Label>(), 754, true);
    return panel;
}

static engine::Object& ShowMessage(const std::string& name) {
    engine::Object& panel = ShowPanel(name);
    panel.Get<ui::PopUpMessagePanel>()->Show("No message can be longer");
    return panel;
}

static engine::Object& ShowGoal(const std::string& name) {
    engine::Object& goal = Make(name);
    goal.Get<ui::QuitLevelConditionItem>()->Load("ico_key", 3);
    return goal;
}

static engine::Object& ShowSetting(const std::string& name) {
    engine::Object& setting = Make(name);
    setting.Get<ui::SettingGroup>()->SetSetting("Vibration", true);
    return setting;
}

static engine::Object& ShowTurnsMail(const std::string& name) {
    engine::Object& mail = Make(name);
    mail.Get<ui::PostTurnsItem>()->Load({.senderFullName = "Mira"});
    return mail;
}

static engine::Object& ShowTextPrice(const std::string& name) {
    engine::Object& button = Make(name);
    button.Get<ui::TextPriceButton>()->SetText("5 turns");
    button.Get<ui::TextPriceButton>()->SetPrice(120);
    return button;
}

static engine::Object& ShowIconPrice(const std::string& name) {
    engine::Object& button = Make(name);
    button.Get<ui::IconPriceButton>()->SetIconLabel("x3");
    button.Get<ui::IconPriceButton>()->SetPrice(120);
    return button;
}

const std::vector<Spare> Spares = {
    {"LevelStartPanel", ShowPanel},     {"LevelBottomPanel", ShowPanel},      {"OrientationPanel", ShowPanel},
    {"HomePanel", ShowPanel},           {"ProgressPanel", ShowProgress},      {"TimerPanel", ShowTimer},
    {"PopUpMessagePanel", ShowMessage}, {"QuitLevelConditionItem", ShowGoal}, {"SettingGroup", ShowSetting},
    {"PostTurnsItem", ShowTurnsMail},   {"TextPriceButton", ShowTextPrice},   {"IconPriceButton", ShowIconPrice}};

// A panel is taken down through its own Dispose, while the items, which have no Panel component,
// are destroyed directly. Either way the reference must not be used afterwards.
void Remove(engine::Object& spare) {
    if (auto* panel = spare.Get<ui::Panel>())
        panel->Dispose();
    else
        engine::Destroy(&spare);
}

}  // namespace hud
