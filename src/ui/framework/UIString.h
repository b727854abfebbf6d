#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"

namespace ui {

// How letters have to look in some languages: a table of the content.
struct UIStringProperties {
    enum class Style { Bold, Italic };
    struct MaterialProperties {
        std::string name;                   // the name of the material by which texts ask for this look
        std::vector<Style> possibleStyles;  // styles that a text keeps, if it has them
        float faceDilate = 0, outlineThickness = 0, underlayOffsetX = 0, underlayOffsetY = 0, underlayDilate = 0;
        RECORD_FIELDS(name, possibleStyles, faceDilate, outlineThickness, underlayOffsetX, underlayOffsetY,
                      underlayDilate)
    };
    struct Language {
        std::string key;
        bool applySettings = true;
        std::vector<MaterialProperties> materials;
        RECORD_FIELDS(key, applySettings, materials)
    };
    std::vector<Language> languages;
    RECORD_FIELDS(languages)
};

// Gives the text beside it the look that the player's language wants, whenever it is switched on.
class UIString final : public engine::Component {
public:
    void Fields(engine::FieldList& list) override;

private:
    void Enabled() override { SetProperties(); }
    void SetProperties();

    std::shared_ptr<UIStringProperties> _properties;
};

}  // namespace ui
