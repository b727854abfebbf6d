/*
 * Plays input into a hidden stage and compares what toggles, sliders, text fields and scroll views
 * tell their listeners. The listeners append words to one string, and Heard hands it over and
 * empties it, so an expectation covers what came since the last call. The fixtures build on each
 * other: Controls has the stage and the canvas, Typing adds a text field, Scrolling a list with
 * long content, and Dragging single fingers. Events that are fed directly wait for the next frame,
 * which is how several of them come to share one.
 */
#include <fmt/core.h>
#include <gtest/gtest.h>

#include "Places.h"
#include "base/File.h"
#include "engine/Hand.h"
#include "engine/Stage.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/OpacityGroup.h"
#include "engine/canvas/Picture.h"
#include "engine/canvas/ScrollView.h"
#include "engine/canvas/Slider.h"
#include "engine/scene/Template.h"

namespace {

using namespace engine;

// A canvas of 1920 by 1080 units on a screen of 480 by 270 pixels.
struct Controls : testing::Test, Assets {
    std::shared_ptr<void> FindAny(const std::type_info&, std::string_view) override {  // only fonts are asked for
        return std::make_shared<Font>(ReadFile(SourceDir() + "/content/fonts/OpenSans-Bold.ttf"));
    }
    // Builds the xml under the canvas and returns the first T in it. The check comes first, so
    // that a mistake in the xml is reported as such. The template ends with this call, the objects
    // stay.
    template <class T>
    T& Make(const char* xml) {
        const Template made("Made", xml, "made.xml", *this);
        EXPECT_EQ(made.Check(), std::vector<std::string>());
        return *made.Instantiate(top).GetInChildren<T>();
    }
    std::string Heard() { return std::exchange(heard, {}); }
    static Rectangle& Add(Object& parent, const char* name, Vec2 size) {
        auto& rectangle = parent.AddChild(name).Add<Picture>().rectangle;
        rectangle.SetSizeDelta(size);
        return rectangle;
    }

    // The stage comes before the hand, which works on it.
    Stage stage{{.width = 480, .height = 270, .hidden = true}};
    Hand hand{stage};
    Object& top = World::Root().AddChild("Canvas").Add<Canvas>().object;
    std::string heard;
    // Declared after the string, so the subscriptions end before the string they write to.
    Subscriptions listeners;
};

TEST_F(Controls, ToggleAndSliderTellWhatChanged) {
    auto& toggle = Make<Toggle>(R"(<rect name="Sound"><Picture/><Toggle mark="Mark"/>
        <rect name="Mark" size="10 10"><Picture/></rect></rect>)");
    const auto* mark = toggle.object.Find("Mark")->Get<Picture>();
    listeners += toggle.OnChanged.Add([&](bool on) { heard += on ? "on " : "off "; });
    EXPECT_FALSE(mark->IsRunning());
    hand.Tap("Sound");
    EXPECT_TRUE(mark->IsRunning());
    // It is on already, so this is not heard: "on" comes from the tap alone.
    toggle.SetOn(true);
    toggle.SetOn(false);
    EXPECT_EQ(Heard(), "on off ");
    EXPECT_FALSE(mark->IsRunning());
    toggle.object.SetActive(false);

    auto& slider = Make<Slider>(R"(<rect name="Bar" size="400 40"><Picture/><Slider fill="Fill" max="200" value="50"/>
        <rect name="Fill" anchor="fill"/></rect>)");
    const auto* fill = Rectangle::Of(*slider.object.Find("Fill"));
    // A value of 50 out of 200 fills a quarter of the 400 units.
    EXPECT_EQ(fill->Size(), (Vec2{100, 40}));
    listeners += slider.OnChanged.Add([&](float value) { heard += fmt::format("{} ", value); });
    // The press in the middle gives 100. Then 20 pixels are 80 units, a fifth of the bar, and add
    // 40. At 90 pixels the finger is 360 units from the middle, beyond the end at 200, and the
    // value stops at 200.
    hand.Press("Bar");
    hand.MoveTo(Hand::PlaceOf(slider.object) + Vec2{20, 0});
    hand.MoveTo(Hand::PlaceOf(slider.object) + Vec2{90, 0});
    hand.Release();
    EXPECT_EQ(Heard(), "100 140 200 ");
    // This keeps out the finger but not the code: the tap is ignored, the first SetValue is heard,
    // and the second changes nothing.
    slider.SetInteractive(false);
    hand.Tap("Bar");
    slider.SetValue(150);
    slider.SetValue(150);
    EXPECT_EQ(Heard(), "150 ");
    EXPECT_EQ(fill->Size(), (Vec2{300, 40}));
}

// A text field with room for six letters and a hint, which tells when it is selected, changed and
// left. The field is a member with an initializer, so it is there before the constructor adds the
// listeners.
struct Typing : Controls {
    Typing() {
        listeners += field.OnSelect.Add([this] { heard += "select "; });
        listeners += field.OnChanged.Add([this](const std::string& text) { heard += "'" + text + "' "; });
        listeners += field.OnEndEdit.Add([this](const std::string& text) { heard += "end:" + text + " "; });
    }
    // Only queues the events. They are handled together in the next frame, so a test goes on with
    // hand.Wait or another call that lets one pass.
    void Feed(std::initializer_list<InputEvent> events) {
        for (const InputEvent& event : events) stage.frame.input.Feed(event);
    }
    InputField& field = Make<InputField>(R"(<rect name="Name" size="400 100"><Picture/>
        <InputField label="Text" placeholder="Hint" limit="6"/>
        <rect name="Hint" anchor="fill"/>
        <rect name="Text" anchor="fill"><Label font="main" align="Left" wrap="false"/></rect></rect>)");
};

TEST_F(Typing, KeysChangeTheTextOfTheSelectedField) {
    // No field is selected, so the letters go nowhere.
    hand.Type("lost");
    EXPECT_EQ(Heard(), "");
    hand.Tap("Name");
    // Each letter takes two bytes in UTF-8 but is one change. The line break is not taken.
    hand.Type("кот\n");
    EXPECT_EQ(Heard(), "select 'к' 'ко' 'кот' ");
    EXPECT_FALSE(field.object.Find("Hint")->Active());
    // The caret goes before the last letter, Backspace removes the middle one, and the new letter
    // lands in its place. From Home three Deletes empty the field, and the fourth finds nothing
    // and is not heard.
    hand.Strike(Key::Left);
    hand.Strike(Key::Backspace);
    hand.Type("и");
    hand.Strike(Key::Home);
    hand.Strike(Key::Delete);
    hand.Strike(Key::Delete);
    hand.Strike(Key::Delete);
    hand.Strike(Key::Delete);
    EXPECT_EQ(Heard(), "'кт' 'кит' 'ит' 'т' '' ");
    EXPECT_TRUE(field.object.Find("Hint")->Active());
    hand.Type("abcdefgh");
    EXPECT_EQ(field.Text(), "abcdef");
    Heard();
    hand.Strike(Key::Enter);
    EXPECT_EQ(Heard(), "end:abcdef ");
    EXPECT_EQ(InputField::Selected(), &field);  // whoever sends the text by Enter asks for that
    // Enter has ended the edit and there is no room for the x, so leaving the field has nothing to
    // tell.
    hand.Type("x");
    hand.PressAt({1, 1});
    hand.Release();
    EXPECT_EQ(InputField::Selected(), nullptr);
    EXPECT_EQ(Heard(), "");
}

TEST_F(Typing, ATapAfterEnterSelectsTheFieldAnew) {
    hand.Tap("Name");
    hand.Strike(Key::Enter);
    Heard();
    // The field is still selected after Enter, but its edit is over, so the tap begins another and
    // is heard.
    hand.Tap("Name");
    EXPECT_EQ(Heard(), "select ");
}

TEST_F(Typing, LineAfterLineIsTakenWhereSomebodyListensToEnter) {
    // With such a listener Enter brings the line and no "end:", and the edit goes on, so the b
    // that follows is taken without another tap.
    listeners += field.OnEnter.Add([this] {
        heard += "line:" + field.Text() + " ";
        field.SetText("");
    });
    const InputEvent down{.kind = InputEvent::Kind::KeyDown, .key = Key::Enter},
        up{.kind = InputEvent::Kind::KeyUp, .key = Key::Enter};
    hand.Tap("Name");
    Feed({{.kind = InputEvent::Kind::Typed, .text = "a"}, down, up});
    hand.Type("b");  // all in one frame
    EXPECT_EQ(Heard(), "select 'a' line:a '' 'b' ");
    Feed({down});
    hand.Wait();
    // No KeyUp came in between. Were this one taken too, an empty line would be heard after
    // line:b.
    Feed({down});  // it is held, and repeats itself
    hand.Wait();
    EXPECT_EQ(Heard(), "line:b '' ");
}

// With few frames a second all of that comes in one.
TEST_F(Typing, LettersBeforeAPressBelongToTheTextThatItSends) {
    auto& button = Make<Button>(R"(<rect name="Send" size="200 100" position="0 300"><Picture/><Button/></rect>)");
    listeners += button.OnClick.Add([this] {
        heard += "sent:" + field.Text() + " ";
        field.SetText("");
        field.Select();
    });
    hand.Tap("Name");
    Heard();
    const Vec2 place = Hand::PlaceOf(button.object);
    // The order of letters and presses must be kept within the frame. The press ends the edit with
    // the a in it, the click sends and empties the text and selects the field, and only then does
    // the b arrive.
    Feed({{.kind = InputEvent::Kind::Typed, .text = "a"},
          {.kind = InputEvent::Kind::Down, .pointer = 1, .position = place},
          {.kind = InputEvent::Kind::Up, .pointer = 1, .position = place},
          {.kind = InputEvent::Kind::Typed, .text = "b"}});
    hand.Wait();
    EXPECT_EQ(Heard(), "'a' end:a sent:a '' select 'b' ");
}

TEST_F(Typing, LettersBetweenTwoPressesOfOneFrameAreTaken) {
    const Vec2 place = Hand::PlaceOf(field.object);
    // The first press selects the field, so the letter has somewhere to go. The last one, in an
    // empty corner, ends the edit as soon as the finger is down.
    Feed({{.kind = InputEvent::Kind::Down, .pointer = 1, .position = place},
          {.kind = InputEvent::Kind::Up, .pointer = 1, .position = place},
          {.kind = InputEvent::Kind::Typed, .text = "a"},
          {.kind = InputEvent::Kind::Down, .pointer = 1, .position = {1, 1}}});
    hand.Wait();
    EXPECT_EQ(Heard(), "select 'a' end:a ");
}

TEST_F(Typing, LettersBeforeAPressOnAnotherFieldAreNotItsOwn) {
    auto& other = Make<InputField>(R"(<rect name="Other" size="400 100" position="0 200"><Picture/>
        <InputField label="Text"/><rect name="Text" anchor="fill"><Label font="main"/></rect></rect>)");
    hand.Tap("Name");
    const Vec2 place = Hand::PlaceOf(other.object);
    // Each letter belongs to the field selected at its turn: the a still to the first, the b to
    // the one pressed in between.
    Feed({{.kind = InputEvent::Kind::Typed, .text = "a"},
          {.kind = InputEvent::Kind::Down, .pointer = 1, .position = place},
          {.kind = InputEvent::Kind::Up, .pointer = 1, .position = place},
          {.kind = InputEvent::Kind::Typed, .text = "b"}});
    hand.Wait();
    EXPECT_EQ(field.Text(), "a");
    EXPECT_EQ(other.Text(), "b");
}

TEST_F(Typing, WhoTypesStaysAtTheirLettersWhenCodePutsSomethingInFront) {
    hand.Tap("Name");
    hand.Type("ct");
    hand.Strike(Key::Left);
    // The caret stood one letter before the end and keeps that distance, so the a goes before the
    // t. Had it kept its distance from the beginning, the text would be "aa ct".
    field.SetText("a ct");
    hand.Type("a");
    EXPECT_EQ(field.Text(), "a cat");
}

// Else the next Enter would send what the player has left unfinished.
TEST_F(Typing, EscapeLeavesTheField) {
    hand.Tap("Name");
    hand.Type("a");
    hand.Strike(Key::Escape);
    // The text stays as it was typed: Escape ends the edit and doesn't undo it.
    EXPECT_EQ(Heard(), "select 'a' end:a ");
    EXPECT_EQ(InputField::Selected(), nullptr);
}

TEST_F(Typing, CodeIsHeardOnlyWhenTheTextIsAnother) {
    // The break is dropped and the rest is cut to six letters, which leaves "linebr". The next
    // call sets the same text and is not heard.
    field.SetText("line\nbreaks");
    field.SetText("linebr");
    EXPECT_EQ(Heard(), "'linebr' ");
    EXPECT_EQ(hand.Read("Name"), "linebr");
    field.Select();
    // A second Select during the same edit is silent.
    field.Select();
    hand.Type("!");  // there is no room
    // A field that is switched off ends its edit like one that is left.
    field.object.SetActive(false);
    EXPECT_EQ(Heard(), "select end:linebr ");
    field.object.SetActive(true);
    // The group sits on the canvas and so rules the field below it: a tap no longer selects it.
    top.Add<OpacityGroup>().SetInteractive(false);
    hand.Tap("Name");
    EXPECT_EQ(InputField::Selected(), nullptr);
}

TEST_F(Typing, OnlyAllowedCharactersAreTaken) {
    auto& port = Make<InputField>(R"(<rect name="Port" size="400 100" position="0 200"><Picture/>
        <InputField label="Text" allowed="0123456789" text="80"/>
        <rect name="Text" anchor="fill"><Label font="main"/></rect></rect>)");
    hand.Tap("Port");
    hand.Strike(Key::End);
    // The x and the space are dropped one by one, while the digits around them are kept.
    hand.Type("8x0 ");
    EXPECT_EQ(port.Text(), "8080");
    EXPECT_EQ(hand.Read("Port"), "8080");
}

TEST_F(Typing, WhatIsTypedFirstReplacesAMarkedText) {
    auto& level = Make<InputField>(R"(<rect name="Level" size="400 100" position="0 200"><Picture/>
        <InputField label="Text" allowed="0123456789" limit="2" startsAnew="true" text="17"/>
        <rect name="Text" anchor="fill"><Label font="main"/></rect></rect>)");
    // Types into the field and returns what it then holds. Afterwards the field is left and 17 put
    // back, so that each case begins with the same text.
    const auto typed = [&](const char* text) {
        hand.Type(text);
        const std::string all = level.Text();
        InputField::SelectNone();
        level.SetText("17");
        return all;
    };
    hand.Tap("Level");
    EXPECT_EQ(typed("x42"), "42") << "a letter that isn't taken leaves the mark";
    hand.Tap("Level");
    // Backspace takes the whole marked text, not only its last digit.
    hand.Strike(Key::Backspace);
    EXPECT_EQ(typed(""), "");
    hand.Tap("Level");
    // End takes the mark away, so Backspace removes only the 7, and the 9 follows the 1.
    hand.Strike(Key::End);
    hand.Strike(Key::Backspace);
    EXPECT_EQ(typed("9"), "19");
    hand.Tap("Level");
    hand.Tap("Level");
    EXPECT_EQ(typed("8"), "17") << "a second tap only looks for a place, and there is no room";
    level.Select();  // by code, which goes on with what was begun
    // Nothing is marked here: only the 7 goes, and the 6 makes it 16.
    hand.Strike(Key::Backspace);
    EXPECT_EQ(typed("6"), "16");
    // Fills the field again from within the change that emptied it. The 1 put there is marked, so
    // typing 12 replaces it. Unmarked, it would stay in front, and the field would be full at 11.
    const Subscription correcting = level.OnChanged.Add([&](const std::string& text) {
        if (text.empty()) level.SetText("1");
    });
    hand.Tap("Level");
    hand.Strike(Key::Backspace);
    EXPECT_EQ(typed("12"), "12") << "what code has put there is marked, too";
}

// Types a text wider than the field and takes it away letter by letter, checking at each length
// where the label has moved to.
TEST_F(Typing, LettersAreHiddenOnlyWhereThereIsNoRoomForThem) {
    constexpr float Room = 400;
    for (const char* align : {"Left", "Center", "Right"}) {
        auto& line = Make<InputField>(fmt::format(R"(<rect name="Line" size="400 100" position="0 200"><Picture/>
            <InputField label="Text"/>
            <rect name="Text" anchor="fill"><Label font="main" align="{}" wrap="false"/></rect></rect>)",
                                                  align)
                                          .c_str());
        const auto& label = *line.object.Find("Text")->Get<Label>();
        hand.Tap("Line");
        hand.Type("Who has a life for me, or two of them, before the ship leaves?");
        for (int hidden = 0; !line.Text().empty(); hand.Strike(Key::Backspace)) {
            const float moved = label.rectangle.AnchoredPosition().x;
            // Where the first and the last caret stand in the field, with the label's shift added.
            const float begin = moved + label.Laid().Caret(0).x, end = moved + label.Laid().Caret(line.Text().size()).x;
            EXPECT_LE(end, Room + 0.1f) << "the caret is seen, also behind a space";
            if (end - begin > Room) {
                ++hidden;
                // Too long a text ends exactly at the right edge, and its beginning is what is
                // hidden.
                EXPECT_NEAR(end, Room, 0.1f) << align << ": " << line.Text();
            } else if (!line.Text().ends_with(' ')) {
                // The text must have been too long for several steps, or its return to the usual
                // place would show nothing.
                EXPECT_GT(hidden, 5);
                EXPECT_EQ(moved, 0) << align << ": " << line.Text();
            }
        }
        // The next field has the same name and place, so this one must be gone before it is
        // tapped.
        line.object.SetActive(false);
    }
}

// Three quarters of the content are hidden.
struct Scrolling : Controls {
    // The content hangs from the top of the list and is as wide as the list. It is 1600 units high
    // and 400 are seen, so it can move by 1200. A position of 1 is its beginning and 0 its end.
    // The frame at the end lets it settle before a test looks.
    Scrolling() {
        content.SetAnchors({0, 1}, {1, 1});
        content.SetPivot({0.5f, 1});
        content.SetOffsets({0, -1600}, {0, 0});
        hand.Wait();
    }

    Rectangle& list = Add(top, "list", {400, 400});
    ScrollView& scroll = list.object.Add<ScrollView>();
    Rectangle& content = Add(list.object, "content", {});
    Subscription moved = scroll.OnMoved.Add([this](Vec2 at) { heard += fmt::format("{:.3g} ", at.y); });
};

TEST_F(Scrolling, CodeMovesItAndIsHeard) {
    EXPECT_EQ(scroll.Position(), (Vec2{0, 1}));
    hand.Wait(0.2f);
    EXPECT_EQ(Heard(), "");
    // Three quarters of the 1200 units lie above: 900. It is told once, not in each frame of the
    // wait.
    scroll.SetPosition({0, 0.25f});
    EXPECT_EQ(content.AnchoredPosition(), (Vec2{0, 900}));
    hand.Wait(0.2f);
    EXPECT_EQ(Heard(), "0.25 ");
    // The rectangle may also be moved directly, and the scroll view notices: 600 of 1200 is 0.5.
    content.SetAnchoredPosition({0, 600});
    hand.Wait(0.2f);
    EXPECT_EQ(Heard(), "0.5 ");
    content.SetSizeDelta({0, 300});  // all of it is seen now: it goes back to its beginning
    hand.Wait(1);
    EXPECT_EQ(scroll.Position(), (Vec2{0, 1}));
    EXPECT_NEAR(content.AnchoredPosition().y, 0, 0.01);
}

TEST_F(Scrolling, TheFingerMovesItAndItGlidesOn) {
    hand.Press("list");
    hand.MoveTo(Hand::PlaceOf(list.object) + Vec2{0, 50}, 0.1f);
    const float threshold = Pointers::DragThreshold() * 4;  // four units a pixel
    // The 50 pixels are 200 units, of which the content misses those the finger needed to begin
    // the drag.
    EXPECT_NEAR(content.AnchoredPosition().y, 200 - threshold, 0.01);
    EXPECT_EQ(content.AnchoredPosition().x, 0);
    hand.Release();
    const float released = content.AnchoredPosition().y;
    hand.Wait(0.2f);
    EXPECT_GT(content.AnchoredPosition().y, released + 20);
    // A finger put down stops the glide at once and holds the content while it rests.
    hand.Press("list");
    const float stopped = content.AnchoredPosition().y;
    hand.Wait(0.2f);
    EXPECT_EQ(content.AnchoredPosition().y, stopped);
    hand.Release();
    scroll.SetVertical(false);
    hand.Drag("list", {0, 50});
    EXPECT_EQ(content.AnchoredPosition().y, stopped);
}

TEST_F(Scrolling, BeyondItsEndItComesBack) {
    hand.Press("list");
    // The finger goes 200 units past the beginning, but the content follows only part of the way,
    // between 50 and 150.
    hand.MoveTo(Hand::PlaceOf(list.object) + Vec2{0, -50}, 0.1f);
    EXPECT_LT(content.AnchoredPosition().y, -50);
    EXPECT_GT(content.AnchoredPosition().y, -150);
    hand.Release();
    hand.Wait(1);
    EXPECT_EQ(scroll.Position(), (Vec2{0, 1}));
    // Once it is back at rest nothing more is told, however many frames pass.
    Heard();
    hand.Wait(0.5f);
    EXPECT_EQ(Heard(), "");
    // Clamped content doesn't leave its beginning at all, even while the finger pulls.
    scroll.SetMovement(ScrollView::Movement::Clamped);
    hand.Press("list");
    hand.MoveTo(Hand::PlaceOf(list.object) + Vec2{0, -50}, 0.1f);
    EXPECT_NEAR(content.AnchoredPosition().y, 0, 0.01);
    hand.Release();
}

// Up and down from the middle of the list, in pixels of four units each.
struct Dragging : Scrolling {
    using enum InputEvent::Kind;
    void Feed(InputEvent::Kind kind, float height, int finger = 1) {
        stage.frame.input.Feed({kind, finger, Hand::PlaceOf(list.object) + Vec2{0, height}});
    }
    // Moves a finger to a height, lets a frame pass and returns how many units the content went.
    // The height is a place and not a step: after 10, a call with 30 moves the finger by 20
    // pixels, or 80 units.
    float MovedBy(float height, int finger = 1) {
        const float before = Height();
        Feed(Move, height, finger);
        hand.Wait();
        return Height() - before;
    }
    float Height() const { return content.AnchoredPosition().y; }

    const float threshold = Pointers::DragThreshold() * 4;
};

TEST_F(Dragging, TheFingerThatBeganLastLeads) {
    Feed(Down, -40);
    EXPECT_NEAR(MovedBy(0), 160 - threshold, 0.01);
    Feed(Down, -40, 2);
    // The first finger drags already, so its 10 pixels count in full as 40 units.
    EXPECT_NEAR(MovedBy(10), 40, 0.01) << "the other one may begin a drag, and hasn't";
    // The second one goes 20 pixels, passes the threshold and takes over. The first then moves
    // from 10 to 30 without effect.
    EXPECT_NEAR(MovedBy(-20, 2), 80 - threshold, 0.01);
    EXPECT_EQ(MovedBy(30), 0);
    Feed(Up, -20, 2);
    // The first leads again from where it is now: 5 pixels are 20 units, and what it did meanwhile
    // is not made up for.
    EXPECT_NEAR(MovedBy(35), 20, 0.01);
    Feed(Up, 35);
}

TEST_F(Dragging, WhatIsUnderTheFingerStaysThereWhenTheContentChanges) {
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"a row more",
         [&] {
             content.SetSizeDelta({0, content.Size().y + 100});
         }},
        {"moved",
         [&] {
             content.SetAnchoredPosition({0, Height() + 100});
         }},
    };
    for (const auto& [name, change] : changes) {
        Feed(Down, -40);
        MovedBy(0);
        // The finger rests until no speed of its own is left, so what moves after the release
        // could only come from the change.
        hand.Wait(2);
        change();
        // A quarter of a pixel is one unit, counted from where the change has put the content. It
        // must not jump back to where the drag had it.
        EXPECT_NEAR(MovedBy(0.25f), 1, 0.01) << name;
        Feed(Up, 0.25f);
        const float released = Height();
        hand.Wait(1);
        // The 100 units that code added must not pass for the speed of the finger and send the
        // content gliding.
        EXPECT_NEAR(Height(), released, 10) << name;
    }
}

TEST_F(Dragging, BeyondItsEndItIsHeldWhereItIsCaught) {
    Feed(Down, 0);
    MovedBy(-50);
    Feed(Up, -50);
    hand.Wait(0.1f);
    // It is still on its way back when the finger catches it.
    EXPECT_LT(Height(), -20);
    Feed(Down, 0);
    EXPECT_NEAR(MovedBy(-6), 0, 3);
    content.SetAnchoredPosition({0, 700});  // beyond its other end
    // With 1000 units the end is at 600, so 700 is 100 beyond it, and a tenth of a pixel moves the
    // content by no more than its 0.4 units.
    content.SetSizeDelta({0, 1000});
    EXPECT_NEAR(MovedBy(-6.1f), 0, 0.4);
    content.SetSizeDelta({0, 3000});  // which has gone
    // With 3000 units the end is at 2600. Now 700 lies well inside, and the finger moves the
    // content by the full 0.4.
    EXPECT_NEAR(MovedBy(-6.2f), -0.4, 0.01);
    Feed(Up, 0);
}

TEST_F(Dragging, EndsWhenItIsPutAway) {
    Feed(Down, 0);
    MovedBy(-50);
    // The list goes in the middle of a drag and the finger is lifted while it is away. If the drag
    // lasted, the content would be held beyond its beginning and not come back.
    list.object.SetActive(false);
    Feed(Up, -50);
    hand.Wait();
    list.object.SetActive(true);
    hand.Wait(1);
    EXPECT_EQ(scroll.Position(), (Vec2{0, 1}));
}

}  // namespace
