/*
 * Checks that a text takes the style its table holds for the current language, and keeps its own
 * where the table has none to apply. Letters reads the table from text and hands it to the
 * template as content. The test sets a language, makes a fresh object and reads the label's format
 * and material.
 */
#include "ui/framework/UIString.h"

#include <gtest/gtest.h>

#include "core/Hub.h"
#include "engine/canvas/Label.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/Template.h"
#include "game/library/TestLibrary.h"

namespace {

// Content that consists of one table.
struct Letters final : engine::Assets {
    Letters() {
        std::vector<std::string> complaints;
        table = engine::ReadData(R"(<UIStringProperties>
            <languages key="ru"><materials name="title" possibleStyles="Italic" outlineThickness="0.05"/></languages>
            <languages key="de" applySettings="false"><materials name="title"/></languages>
            </UIStringProperties>)",
                                 "test", *this, complaints);
        // The message is evaluated only if the check fails, so an empty list is not read at its
        // first place.
        EXPECT_TRUE(complaints.empty()) << complaints[0];
    }
    // Whatever name or type is asked for, the answer is the one table, so the name in the template
    // below doesn't matter.
    std::shared_ptr<void> FindAny(const std::type_info&, std::string_view) override { return table.record; }
    engine::Data table;
};

TEST(TextStyles, SuitTheLanguageWhenTheTextIsSwitchedOn) {
    Hub hub;
    TestDevice device;
    Letters letters;
    const engine::Template text("Text", R"(<rect><UIString properties="letters"/>
        <Label material="title" bold="true" italic="true" outlineThickness="0.1"/></rect>)",
                                "test", letters);
    // The label itself is bold and italic with an outline of 0.1. There is no entry for en, and
    // the one for de isn't to be applied, so both keep that look. The entry for ru allows italic
    // alone and sets 0.05, so bold goes.
    struct {
        const char *language, *look;
    } cases[] = {{"en", "bi 0.1"}, {"de", "bi 0.1"}, {"ru", "i 0.05"}};
    for (const auto& [language, look] : cases) {
        // The language has to be set before the object is made, as the style is chosen while it is
        // switched on; no frame runs before the label is read.
        device.SetLocale(language);
        engine::Object& object = text.Instantiate(engine::World::Root());
        const auto& label = *object.Get<engine::Label>();
        EXPECT_EQ(fmt::format("{}{} {}", label.Format().bold ? "b" : "", label.Format().italic ? "i" : "",
                              label.Material().outlineThickness),
                  look)
            << language;
    }
}

}  // namespace
