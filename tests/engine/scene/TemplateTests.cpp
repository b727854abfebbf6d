/*
 * Checks how XML texts become objects with components, and how scenes are loaded over several
 * frames. The fixture is itself the Assets that templates ask for what they name: a test puts
 * texts into `files`, Find turns one into a Template, Check lists its mistakes and Make places a
 * copy in the world. Mistakes in single fields are gathered as complaints with file and line,
 * whereas a text that cannot be used as a whole throws TemplateError as soon as it is looked up.
 * The scene tests use an Assets of their own and advance loading by running frames.
 */
#include "engine/scene/Template.h"

#include <gtest/gtest.h>

#include "base/Ordered.h"
#include "engine/motion/Frame.h"
#include "engine/scene/Probe.h"
#include "engine/scene/Scene.h"

namespace {

using namespace engine;

// The values are separate bits, so that a field can hold several at once: "Glad Proud" gives 2 + 4
// = 6.
enum class Mood { Calm, Glad = 2, Proud = 4 };

// Has no fields to fill in; a template can only refer to one by its name, which FindAny resolves.
struct Sound {
    std::string name;
};

// A record inside a component's list. In XML it is an element named after the list, and its fields
// may be attributes or elements of their own.
struct Prize {
    int count = 1;
    std::string title;
    Ref<Object> place;
    std::vector<int> sizes;
    RECORD_FIELDS(count, title, place, sizes)
};

// Not a Component, so a Ref<Actor> shows that a field can refer to a component through an
// interface.
struct Actor {
    virtual ~Actor() = default;
};

class TestButton : public Component, public Actor {
public:
    void Fields(FieldList&) override;
    std::string _label = "none";
    Mood _mood = Mood::Calm;
};
// XML uses the names without the underscore: `_label` is written as label. The field "enabled"
// comes in addition, from Component.
COMPONENT(TestButton, Component, _label, _mood)

class TestWindow : public Component {
public:
    void Fields(FieldList&) override;
    // Reads another object's component in the earliest hook. The text is "Buy!" only if the
    // reference and the button's own label were both set before any hook ran.
    void Created() override { nameWhenCreated = _button ? _button->object.name + _button->_label : ""; }

    Ref<TestButton> _button;
    Ref<Actor> _actor;
    std::vector<Ref<Object>> _stars;
    std::vector<Prize> _prizes{Prize()};
    std::shared_ptr<const Sound> _sound;
    struct {
        Color color;
        Vec2 size;
    } _look;
    bool _wide = false;
    std::string nameWhenCreated;
};
// Fields in Optional may be left out, while a missing button is a complaint. `_look.color` is
// written as just color.
COMPONENT(TestWindow, Component, _button, Optional(_actor), _stars, _prizes, Optional(_sound), _look.color, _look.size,
          _wide)

struct Templates : testing::Test, Assets {
    // `kind` tells which type the caller will take the untyped pointer for, so the pointer
    // returned must really be of that type. Null means there is no such thing and leads to a
    // complaint such as "no Sound 'clack'". A Template is handed this same object, through which
    // it finds the templates it uses, and "NAME.xml" as the file to name in its complaints.
    std::shared_ptr<void> FindAny(const std::type_info& kind, std::string_view name) override {
        if (kind == typeid(Sound) && name == "click") return std::make_shared<Sound>(Sound{"click"});
        const std::string* text = kind == typeid(Template) ? files.Get(name) : nullptr;
        return text ? std::make_shared<Template>(std::string(name), *text, std::string(name) + ".xml", *this) : nullptr;
    }
    Object& Make(std::string_view name) { return Find<const Template>(name)->Instantiate(World::Root()); }

    World world;
    OrderedMap<std::string, std::string> files;
};

TEST_F(Templates, AllFieldsAreSetBeforeAnyHookRuns) {
    files["Shop"] = R"(
        <object position="1 2" scale="2">
          <TestWindow button="Buy" actor="Row/Buy" stars="Stars/1, Stars/2" sound="click" color="#ff000080" size="3" wide="true">
            <prizes count="3" place="."/>
            <prizes sizes="3, 4"><title>A &amp; B</title><place>Stars</place></prizes>
          </TestWindow>
          <object name="Stars"><object name="1"/><object name="2" active="false"/></object>
          <object name="Body"><object name="Row"><object name="Buy"><TestButton label="!" mood="Glad Proud"/></object></object></object>
        </object>)";
    EXPECT_EQ(Find<const Template>("Shop")->Check(), std::vector<std::string>());
    Object& shop = Make("Shop");
    auto& window = *shop.Get<TestWindow>();
    EXPECT_EQ(shop.name, "Shop");
    EXPECT_EQ(shop.transform.Position(), Vec3(1, 2));
    EXPECT_EQ(window.nameWhenCreated, "Buy!");
    // The first step of a path may lie at any depth: "Buy" and "Row/Buy" both lead to
    // Body/Row/Buy, once as a TestButton and once as its Actor.
    EXPECT_EQ(window._actor.Get(), window._button.Get());
    EXPECT_EQ(static_cast<int>(window._button->_mood), 6);
    EXPECT_EQ(window._stars[1].Get(), shop.Find("Stars/2"));
    EXPECT_FALSE(window._stars[1]->Active());
    // The window starts with one Prize by default; the two from the template replace it instead of
    // joining it.
    ASSERT_EQ(window._prizes.size(), 2u);
    // A path of "." means the object that holds the component.
    EXPECT_EQ(window._prizes[0].place.Get(), &shop);
    EXPECT_EQ(window._prizes[1].title, "A & B");
    EXPECT_EQ(window._prizes[1].sizes, (std::vector{3, 4}));
    EXPECT_EQ(window._sound->name, "click");
    // The last pair of digits is the alpha: hexadecimal 80 is 128 of 255.
    EXPECT_EQ(window._look.color, (Color{1, 0, 0, 128 / 255.f}));
    // A single number counts for both axes.
    EXPECT_EQ(window._look.size, (Vec2{3, 3}));
    // Destroying the button's object must also empty the Ref that sees it as an Actor.
    Destroy(window._actor ? &window._button->object : nullptr);
    EXPECT_FALSE(window._actor);
}

// A <use> starts from a copy of the template, and what stands inside changes that copy. Components
// are matched by type and children by name; what has no match is added.
TEST_F(Templates, UseTakesATemplateAndChangesIt) {
    files["Button"] = R"(<object scale="2"><TestButton label="a" mood="Glad"/><object name="Icon" tag="x"/></object>)";
    files["BuyButton"] = R"(<use template="Button"><TestButton label="buy"/></use>)";
    files["Row"] = R"(
        <object><TestWindow button="Second" stars=""/>
          <use template="BuyButton"/>
          <use template="BuyButton" name="Second" position="5 0">
            <TestButton label="b"/>
            <object name="Icon" rotation="45"><object name="New"/></object>
          </use>
        </object>)";
    EXPECT_EQ(Find<const Template>("Row")->Check(), std::vector<std::string>());
    Object& row = Make("Row");
    // Without a name of its own, a <use> is called after its template.
    EXPECT_EQ(row.Find("BuyButton")->Get<TestButton>()->_label, "buy");
    const TestButton& second = *row.Get<TestWindow>()->_button;
    // The label passes through three stages, "a", "buy" and "b", and the last wins. The mood is
    // set in Button alone and arrives here unchanged.
    EXPECT_EQ(second._label, "b");
    EXPECT_EQ(second._mood, Mood::Glad);
    EXPECT_EQ(second.object.transform.Scale().x, 2);
    EXPECT_EQ(row.Find("Second/Icon")->tag, "x");
    EXPECT_EQ(row.Find("Second/Icon")->transform.Rotation(), 45);
    EXPECT_TRUE(row.Find("Second/Icon/New"));
    // Still one child: the Icon given in Row changed the one from Button, and only "New" was
    // added, below it.
    EXPECT_EQ(second.object.Children().size(), 1u);
    // Reads a value from the template without making an object, including one it has from the
    // template it uses.
    EXPECT_EQ(Find<const Template>("BuyButton")->Get<Vec3>("scale").x, 2);
}

TEST_F(Templates, EachComplaintNamesItsFileAndLine) {
    files["Bad"] = R"(<object sise="3">
        <TestWindow stars="1"
                    wide="yes"/>
        <Missing/>
        <object name="a"><TestWindow button="b" stars="" sound="clack" color="red" size="1 2 3"><prizes cound="1" place="."/></TestWindow>
          <object name="b"/><object name="c"/><object name="c"/>
          <TestWindow button="c" prizes="3"><stars>b/c</stars></TestWindow></object>
        <object><TestButton mood="Sad" label="">
          <size>1</size></TestButton></object>
        <panel/>
      </object>)";
    const char* expected[] = {
        "4: no component Missing",
        "10: expected an object, not panel",
        "1: object has no 'sise', only name, tag, layer, active, position, rotation, scale",
        "2: TestWindow needs 'button'",
        "2: no '1' below 'Bad'",
        "2: expected true or false",
        "5: 'b' has no TestButton",
        "5: prizes has no 'cound', only count, title, place, sizes",
        "5: no Sound 'clack'",
        "5: expected a colour, as #rrggbb or #rrggbbaa",
        "5: expected 2 numbers",
        "7: more than one 'c' below 'a'",
        "7: no 'b/c' below 'a'",
        "7: expected an element of its own, not a text",
        "8: expected one of Calm, Glad, Proud",
        "9: TestButton has no 'size', only enabled, label, mood",
    };
    const auto complaints = Find<const Template>("Bad")->Check();
    // Stops the test if the counts differ, because the loop below would read past the end of
    // `expected`.
    ASSERT_EQ(complaints.size(), std::size(expected)) << text::Join(complaints, "\n");
    for (size_t i = 0; i < complaints.size(); ++i) EXPECT_EQ(complaints[i], std::string("Bad.xml:") + expected[i]);
}

// These fail on being looked up, before Check could be called, since no usable tree of objects
// comes out of them.
TEST_F(Templates, UnreadableOnesAreRefused) {
    files["Cut"] = "<object>\n<object>";
    files["Two"] = "<object/>\n<object/>";
    files["Loop"] = "<object>\n<use template='Loop'/></object>";
    files["Empty"] = "";
    files["Lost"] = "<object>\n<use template='Nothing'/></object>";
    const std::pair<const char*, const char*> cases[] = {{"Cut", "Cut.xml:2: Start-end tags mismatch"},
                                                         {"Two", "Two.xml:2: a template is one object"},
                                                         {"Loop", "Loop.xml: uses itself"},
                                                         {"Empty", "Empty.xml:1: No document element found"},
                                                         {"Lost", "Lost.xml:2: no template 'Nothing'"}};
    // The try block is the whole body of the loop, so each case is caught by itself and the next
    // one still runs.
    for (auto& [name, complaint] : cases) try {
            Find<const Template>(name);
            ADD_FAILURE() << name;
        } catch (const TemplateError& error) {
            EXPECT_STREQ(error.what(), complaint);
        }
}

// Each level holds ten of the one below, so T8 would be 10^8 copies of T0 out of nine tiny texts.
// It has to be refused without being built.
TEST_F(Templates, AFewThatUseEachOtherTenfoldAreRefused) {
    files["T0"] = "<object/>";
    for (int i = 1; i < 9; ++i) {
        std::string uses;
        for (int use = 0; use < 10; ++use) uses += fmt::format("<use template='T{}'/>", i - 1);
        files[fmt::format("T{}", i)] = "<object>" + uses + "</object>";
    }
    EXPECT_THROW(Find<const Template>("T8"), TemplateError);
}

// Gives the same object with two children for any name; only the name of the scene's top object
// differs.
struct SceneFiles : Assets {
    std::shared_ptr<void> FindAny(const std::type_info&, std::string_view name) override {
        return std::make_shared<Template>(std::string(name), "<object><object name='1'/><object name='2'/></object>",
                                          "scene.xml", *this);
    }
};

TEST(Scenes, StandBesideEachOtherAndGoAlone) {
    SceneFiles files;
    Frame frame;
    auto map = LoadScene("Map", files), level = LoadScene("Level", files);
    int done = 0;
    auto completed = map->completed.Add([&] { ++done; });
    // LoadScene makes nothing at once; the objects appear while frames run.
    EXPECT_EQ(World::Root().Children().size(), 0u);
    for (int i = 0; i < 3; ++i) frame.Run(0.1f);
    EXPECT_EQ(done, 1);
    EXPECT_EQ(level->progress, 1);
    Object* loaded = World::Root().Find("Map");
    ASSERT_TRUE(loaded);
    Ref<Object> survivor = loaded->Children()[1], other = loaded->Children()[0];
    // Moved out of the scene's object, "2" no longer goes with it, while "1" does. The other scene
    // is untouched.
    survivor->SetParent(World::Root());
    Destroy(loaded);
    EXPECT_TRUE(survivor && !other && World::Root().Find("Level/2"));
}

TEST(Scenes, AreNotMadeOnceNobodyWaitsForThem) {
    // Gives up the scene once before loading has begun and once after a frame of it.
    for (int framesBefore : {0, 1}) {
        Frame frame;
        auto files = std::make_unique<SceneFiles>();
        auto old = LoadScene("Map", *files);
        for (int i = 0; i < framesBefore; ++i) frame.Run(0.1f);
        old.reset();
        // Destroys the first Assets too, so a load that went on regardless would use an object
        // that is gone.
        files = std::make_unique<SceneFiles>();
        for (int i = 0; i < 3; ++i) frame.Run(0.1f);
        EXPECT_TRUE(World::Root().Children().empty());
        auto next = LoadScene("Map", *files);
        for (int i = 0; i < 3; ++i) frame.Run(0.1f);
        EXPECT_EQ(World::Root().Children().size(), 1u);
        // Leaves the world empty for the second round, which counts the root's children again.
        Destroy(World::Root().Find("Map"));
        frame.Run(0.1f);
    }
}

}  // namespace
