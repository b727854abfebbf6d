/*
 * Adapts a label's material and style to the player's language. The table is searched by the
 * locale and then by the name of the label's material; if either has no entry, or the language has
 * its settings switched off, the label stays as it is.
 */
#include "ui/framework/UIString.h"

#include <algorithm>

#include "engine/canvas/Label.h"
#include "engine/scene/DataAsset.h"
#include "game/shared/PlayerFacts.h"

namespace ui {

DATA_ASSET(UIStringProperties)
COMPONENT(UIString, Component, _properties)

void UIString::SetProperties() {
    using Properties = UIStringProperties;
    const auto& languages = _properties->languages;
    const auto language =
        std::ranges::find(languages, game::shared::DeviceSettings::Instance()->Locale(), &Properties::Language::key);
    if (language == languages.end() || !language->applySettings) return;
    auto& label = *object.Get<engine::Label>();
    engine::TextMaterial look = label.Material();
    const auto material = std::ranges::find(language->materials, look.name, &Properties::MaterialProperties::name);
    if (material == language->materials.end()) return;

    engine::TextFormat format = label.Format();
    auto mayBe = [&](Properties::Style style) {
        return std::ranges::find(material->possibleStyles, style) != material->possibleStyles.end();
    };
    // Styles are only taken away: bold text stays bold if the table lists Bold, but plain text
    // doesn't become bold through it.
    format.bold = format.bold && mayBe(Properties::Style::Bold);
    format.italic = format.italic && mayBe(Properties::Style::Italic);
    label.SetFormat(format);
    // The look's name is left alone, because the next time the component is enabled the entry is
    // searched by it again.
    look.faceDilate = material->faceDilate;
    look.outlineThickness = material->outlineThickness;
    look.underlayOffset = {material->underlayOffsetX, material->underlayOffsetY};
    look.underlayDilate = material->underlayDilate;
    label.SetMaterial(look);
}

}  // namespace ui
