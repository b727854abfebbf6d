/*
 * Fills the label and the button with the current locale's words for skipping, each time the panel
 * is loaded.
 */
#include "ui/hud/level/LevelBottomPanel.h"

#include "engine/scene/Fields.h"
#include "game/library/LocaleLibrary.h"

namespace ui {

COMPONENT(LevelBottomPanel, Panel, _label, _skipButton)

void LevelBottomPanel::Load() {
    const auto locale = game::library::LocaleLibrary::Instance()->Locale();
    _label->SetText(locale->tutorial.tapToSkip);
    _skipButton->SetText(locale->overlays.tap.tapSkip);
}

}  // namespace ui
