/*
 * Checks how text is measured, broken into lines, sized to a box, read as markup, searched for
 * links and carets, and painted. Most checks compare one measurement with another of the same
 * fonts, so few depend on the fonts' exact widths. Text::PreferredSize measures without keeping a
 * layout, while Text::Set keeps one that Lines, Size, FontSize, Caret and Draw then report on. The
 * painting tests make a hidden Window before their Texture, so the texture is also destroyed
 * before the window.
 */
#include "engine/draw/Text.h"

#include <gtest/gtest.h>

#include "LogLines.h"
#include "Places.h"
#include "base/File.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Window.h"

namespace {

using namespace engine;

std::shared_ptr<Font> Load(const char* name) {
    return std::make_shared<Font>(ReadFile(std::string(SourceDir() + "/content/fonts/") + name));
}

std::shared_ptr<Font> TestFont() {
    static auto font = Load("Nunito-ExtraBold.ttf");
    // Both statics are initialised on the first call only, so the fallback is added once however
    // many tests ask for this font. The comma drops the result of AddFallback and gives the flag
    // its value.
    static bool once = (font->AddFallback(Load("OpenSans-Bold.ttf")), true);
    (void)once;
    return font;
}

TextFormat Plain(float size = 20) {
    return {.font = TestFont(), .size = size, .align = Align::Left, .verticalAlign = VerticalAlign::Top};
}

int Lines(std::string_view text, const TextFormat& format, Vec2 box) {
    Text laidOut;
    laidOut.Set(text, format, box);
    return laidOut.Lines();
}

TEST(Text, PreferredSizeIsWhatTheTextTakes) {
    TextFormat format = Plain();
    Vec2 word = Text::PreferredSize("Кошка", format), two = Text::PreferredSize("Кошка Кошка", format);
    // The space between the words takes room too, hence more than twice one word.
    EXPECT_GT(two.x, 2 * word.x);
    EXPECT_EQ(two.y, word.y);
    // At one word's width the text breaks at the space, and the space at the break adds nothing to
    // the width.
    EXPECT_EQ(Text::PreferredSize("Кошка Кошка", format, word.x).x, word.x);
    EXPECT_EQ(Text::PreferredSize("Кошка Кошка", format, word.x).y, 2 * word.y);
    // A line break at the very end opens a second, empty line that counts in the height.
    EXPECT_EQ(Text::PreferredSize("Кошка\n", format).y, 2 * word.y);
    EXPECT_NEAR(Text::PreferredSize("Кошка", Plain(40)).x, 2 * word.x, 0.01f);
    // A box of just that size needs no second line.
    EXPECT_EQ(Lines("Кошка Кошка", format, two), 1);
    // One unit less than the text needs is enough to force a break.
    EXPECT_EQ(Lines("Кошка Кошка", format, {two.x - 1, two.y}), 2);
}

// As with each new start of the game.
TEST(Text, AFontThatComesAgainTakesNoMoreRoom) {
    // Anything logged during the sixty rounds fails the test, with the round's number and the last
    // line in the message.
    LogLines log;
    std::string letters;
    // These are the 94 printable ASCII characters other than the space.
    for (char letter = '!'; letter <= '~'; ++letter) letters += letter;
    for (int start = 0; start < 60; ++start) {
        TextFormat format = Plain();
        // Each round has a new Font object with the same bytes. Both its holders, the format and
        // the text, go at the end of the round, so no two rounds share a font.
        format.font = Load("Nunito-ExtraBold.ttf");
        Text text;
        text.Set(letters, format, {10000, 0});
        ASSERT_TRUE(log.empty()) << start << ": " << log.Last();
    }
}

TEST(Text, WrapsAtSpacesAndCutsAWordOnlyWhenItMust) {
    TextFormat format = Plain();
    float word = Text::PreferredSize("wwwwww", format).x;
    // The four spaces between the last two words make no line of their own.
    EXPECT_EQ(Lines("wwwwww wwwwww    wwwwww", format, {word + 1, 0}), 3);
    // Six equal letters in half their width plus one: three fit on a line, so the word is cut
    // once.
    EXPECT_EQ(Lines("wwwwww", format, {word / 2 + 1, 0}), 2);
    // A box narrower than any letter still gets one letter a line, so breaking always moves
    // forward.
    EXPECT_EQ(Lines("wwwwww", format, {1, 0}), 6);
    format.wrap = false;
    EXPECT_EQ(Lines("wwwwww wwwwww", format, {1, 0}), 1);
    // Empty text counts as one line, not none.
    EXPECT_EQ(Lines("", format, {1, 0}), 1);
}

// How wide the text is as it is broken into a room as wide as that text.
float BrokenWidth(const char* text, const char* room, Align align) {
    TextFormat format = Plain();
    format.align = align;
    return Text::PreferredSize(text, format, Text::PreferredSize(room, format).x).x;
}

TEST(Text, NoWordStandsAloneOnTheLastLine) {
    const auto room = "www www www www";
    const float three = Text::PreferredSize("www www www", Plain()).x, four = Text::PreferredSize(room, Plain()).x;
    // Five words in a room for four would fill up as four and one. The expected width of three
    // words shows that they break as three and two.
    for (Align align : {Align::Left, Align::Center})
        EXPECT_NEAR(BrokenWidth("www www www www www", room, align), three, 0.01f);
    // Six words show how the alignments differ: centred text is evened out to three and three,
    // while text at the left keeps four and two, as its last line already has company.
    EXPECT_NEAR(BrokenWidth("www www www www www www", room, Align::Center), three, 0.01f);
    EXPECT_NEAR(BrokenWidth("www www www www www www", room, Align::Left), four, 0.01f);
}

TEST(Text, CentredLinesEndWhereAReaderPauses) {
    constexpr struct {
        const char *text, *room, *longestLine;
    } Cases[] = {{"Go home. All are here", "Go home. All are", "All are here"},
                 {"ooo ooo o ooo oooo", "ooo ooo o ooo", "o ooo oooo"},
                 {"Подарок — каждый", "Подарок — да", "Подарок —"}};
    // The break goes after the full stop, before the single letter, and after the dash, even where
    // one more word would have fitted. The first case thus gives "Go home." above "All are here",
    // and the second line is the widest.
    for (const auto& [text, room, longestLine] : Cases)
        EXPECT_NEAR(BrokenWidth(text, room, Align::Center), Text::PreferredSize(longestLine, Plain()).x, 0.01f) << text;
}

TEST(Text, ACentredLineThatFitsOnlyJustStaysALine) {
    TextFormat format = Plain();
    format.align = Align::Center;
    // The room is one part in ten thousand narrower than the word. The word must still stay whole:
    // three lines, where cutting it would give more.
    const float room = Text::PreferredSize("level", format).x / 1.0001f;  // the least that it takes
    EXPECT_EQ(Lines("level level and", format, {room, 0}), 3);
    EXPECT_NEAR(Text::PreferredSize("level level and", format, room).x, room, 0.01f);
}

TEST(Text, AutomaticSizeIsTheLargestThatFits) {
    TextFormat format = Plain(60);
    format.minSize = 10;
    Text text;
    Vec2 box{200, 100};
    text.Set("Продолжить игру", format, box);
    EXPECT_LE(text.Size().x, box.x);
    EXPECT_LE(text.Size().y, box.y);
    EXPECT_EQ(text.Lines(), 2);
    // One size larger must fail in some way, or the chosen size was not the largest. It fails if
    // it overflows the box or if the longer word has to be cut in two.
    TextFormat larger = Plain(text.FontSize() + 1);
    Vec2 tooLarge = Text::PreferredSize("Продолжить игру", larger, box.x);
    EXPECT_TRUE(tooLarge.x > box.x || tooLarge.y > box.y || Lines("Продолжить", larger, box) > 1);
    text.Set("Да", format, box);
    // Short text does not grow beyond the format's own size, however much room is left.
    EXPECT_EQ(text.FontSize(), 60);
    text.Set("Продолжить игру", format, {5, 5});
    // The size stops at minSize even where the text still does not fit.
    EXPECT_EQ(text.FontSize(), 10);
}

TEST(Text, AClockKeepsItsSizeWhileOnlyItsDigitsChange) {
    TextFormat format = Plain(60);
    format.minSize = 10;
    format.clock = true;
    const Vec2 box{150, 100};
    Text text;
    const auto sizeOf = [&](const char* time) {
        text.Set(time, format, box);
        EXPECT_LE(text.Size().x, box.x * 1.0001f) << time;
        return text.FontSize();
    };
    // With unit letters, one digit or two make no difference to the size, so the text does not
    // jump when 10 becomes 9.
    EXPECT_EQ(sizeOf("29m 9s"), sizeOf("29m 10s"));
    EXPECT_EQ(sizeOf("1h 0m"), sizeOf("23h 59m"));
    EXPECT_EQ(sizeOf("<size=80%>Next:</size> 9s"), sizeOf("<size=80%>Next:</size> 11s"));
    // When a whole part such as the minutes goes, the size may grow.
    EXPECT_GT(sizeOf("9s"), sizeOf("29m 9s"));
    // Between colons the length of the leading number does count, unlike that of the numbers
    // before unit letters.
    EXPECT_GT(sizeOf("1:30:00"), sizeOf("10:30:00"));
}

TEST(Text, FollowsTheMainFontAndItsFallbacks) {
    Font::main = Load("Nunito-ExtraBold.ttf");
    auto greek = Load("OpenSans-Bold.ttf");
    Text text;
    auto width = [&] {
        // The format names no font, so Font::main is used. String and box are the same each time,
        // so a layout kept from before the fonts changed would show up as a wrong width.
        text.Set("Ωμέγα", TextFormat(), {500, 50});
        return text.Size().x;
    };
    const float boxes = width();
    Font::main->AddFallback(greek);
    const float letters = width();
    EXPECT_NE(letters, boxes);
    Font::main->RemoveFallback(greek);
    greek.reset();
    // The fallback is both removed and released by now, so the text has to do without it again.
    EXPECT_EQ(width(), boxes);
    Font::main = TestFont();
    EXPECT_EQ(width(), letters);
    // Without any main font the text takes no width instead of failing. This also leaves the
    // shared pointer empty for later tests.
    Font::main = nullptr;
    EXPECT_EQ(width(), 0);
}

TEST(Text, MarkupIsReadOnlyWhenAskedAndUnknownMarkupIsText) {
    TextFormat rich = Plain(), plain = Plain();
    plain.rich = false;
    auto width = [](const char* text, const TextFormat& format) { return Text::PreferredSize(text, format).x; };
    EXPECT_EQ(width("<color=#ff0000>ab</color>", rich), width("ab", plain));
    // The percentage is of the format's size: 200% of 20 is 40.
    EXPECT_EQ(width("<size=200%>ab</size>", rich), width("ab", Plain(40)));
    // A closing tag that was never opened is dropped, and italics leave the width as it is.
    EXPECT_EQ(width("<i>a</i>b</b>", rich), width("ab", plain));
    // With markup off the tags are letters themselves: nine characters against two.
    EXPECT_GT(width("<b>ab</b>", plain), 3 * width("ab", plain));
    for (const char* text : {"<3", "a<b", "<name>", "<>", "1 > 0"}) EXPECT_EQ(width(text, rich), width(text, plain));
    EXPECT_EQ(Lines("a<br>b", rich, {}), 2);
}

TEST(Text, BrokenBytesTakeAReplacementEach) {
    TextFormat format = Plain();
    // D0 begins a character of two bytes, but the string ends before the second.
    EXPECT_EQ(Text::PreferredSize("a\xD0", format).x, Text::PreferredSize("a\uFFFD", format).x);
    // F0 9F begins a longer character that FF breaks off, and 80 continues nothing: four bytes,
    // four replacements, and the z after them is still read.
    EXPECT_EQ(Text::PreferredSize("\xF0\x9F\xFF\x80z", format).x,
              Text::PreferredSize("\uFFFD\uFFFD\uFFFD\uFFFDz", format).x);
}

TEST(Text, LinksAndCaretsStandWhereTheirLettersAre) {
    TextFormat format = Plain();
    Text text;
    text.Set("see <link=\"https://a.b\">this</link>", format, {300, 100});
    // Heights count upwards from the bottom of the box, so 90 lies in the first line of a box 100
    // high and 10 lies below the text.
    float before = Text::PreferredSize("see ", format).x, middle = 90;
    EXPECT_EQ(text.LinkAt({before + 12, middle}), "https://a.b");
    EXPECT_EQ(text.LinkAt({5, middle}), "");
    EXPECT_EQ(text.LinkAt({before + 12, 10}), "");

    format.rich = false;
    text.Set("мир\nда", format, {300, 100});
    EXPECT_EQ(text.Caret(0).x, 0);
    // Carets are counted in bytes, and each of these letters takes two: 4 is after the second
    // letter, 6 is before the line break, 7 begins the second line and 11 ends it.
    EXPECT_NEAR(text.Caret(4).x, Text::PreferredSize("ми", format).x, 0.1f);
    EXPECT_NEAR(text.Caret(6).x, Text::PreferredSize("мир", format).x, 0.1f);
    EXPECT_EQ(text.Caret(7).x, 0);
    EXPECT_LT(text.Caret(7).y, text.Caret(0).y);
    EXPECT_NEAR(text.Caret(11).x, Text::PreferredSize("да", format).x, 0.1f);
    // Each place between letters must come back from its own caret, including 6 and 7, which lie
    // on either side of the line break.
    for (size_t byte : {0, 2, 4, 6, 7, 9, 11}) {
        Rect caret = text.Caret(byte);
        EXPECT_EQ(text.ByteAt({caret.x + 1, caret.y + caret.height / 2}), byte);
    }
}

TEST(Text, LettersAreSolidAndOutlinesLieBelowAllOfThem) {
    Window window({.width = 8, .height = 8, .hidden = true});
    Texture target(200, 100);
    Text text;
    text.Set("IIII", Plain(100), {200, 100});
    // Ground, letters and outlines each have a colour channel to themselves, so one pixel tells
    // which of them lies on top.
    target.Paint([&](Painter& painter) {
        painter.Clear({0, 0, 1, 1});
        text.Draw(painter, {0, 0}, {1, 0, 0, 1}, {.outlineThickness = 0.15f, .outlineColor = {0, 1, 0, 1}});
    });
    float letter = Text::PreferredSize("I", Plain(100)).x;
    for (int i = 0; i < 4; ++i) {
        // The middle of each letter's advance lies in its stem. Were the letters painted one by
        // one with their outlines, the next outline could cover part of this one.
        Color inside = target.Pixel(int((float(i) + 0.5f) * letter), 30);
        EXPECT_GT(inside.r, 0.99f) << i;
    }
    // Where the first letter's advance ends, only the outlines reach.
    EXPECT_GT(target.Pixel(int(letter), 30).g, 0.99f);
    EXPECT_GT(target.Pixel(190, 30).b, 0.99f);
}

// Somebody's name would cover those above and below it.
TEST(Text, APileOfAccentsStaysAtItsLetter) {
    Window window({.width = 8, .height = 8, .hidden = true});
    constexpr int Width = 50, Height = 200, Size = 40;
    Texture target(Width, Height);
    for (const auto& [letter, accent] : std::initializer_list<std::pair<const char*, const char*>>{
             {"E", "\u0301"}, {"e", "\u0323"}, {"א", "\u05B0"}, {"א", "\u20D0"}}) {
        std::string pile = letter;
        for (int i = 0; i < 23; ++i) pile += accent;
        Text text;
        // The text starts at the top of a box 140 high in a picture 200 high, which puts the
        // letter near the middle.
        text.Set(pile, Plain(Size), {Width, Height / 2 + Size});
        target.Paint([&](Painter& painter) {
            painter.Clear({0, 0, 1, 1});
            text.Draw(painter, {0, 0}, {1, 0, 0, 1}, {});
        });
        const Image seen = target.Read();
        // Rows more than 60 from the middle, 0 to 39 and 161 to 199, must have no red. The
        // assertion stops at the first stray pixel instead of reporting thousands.
        for (int y = 0; y < Height; ++y)
            for (int x = 0; x < Width; ++x)
                if (std::abs(y - Height / 2) > 3 * Size / 2) {
                    ASSERT_EQ(seen.At(x, y).r, 0) << pile;
                }
    }
}

// Somebody's name would be an empty line.
TEST(Text, ABoxStandsForALetterThatNoFontHas) {
    Window window({.width = 8, .height = 8, .hidden = true});
    Texture target(100, 100);
    Text text;
    text.Set("名", Plain(100), {100, 100});
    target.Paint([&](Painter& painter) {
        painter.Clear({0, 0, 1, 1});
        text.Draw(painter, {0, 0}, {1, 0, 0, 1}, {});
    });
    float red = 0;
    // The reddest pixel of the middle row is enough, wherever the box stands and whether or not it
    // is filled.
    for (int x = 0; x < 100; ++x) red = std::max(red, target.Pixel(x, 50).r);
    EXPECT_GT(red, 0.9f);
}

}  // namespace
