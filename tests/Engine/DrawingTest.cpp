#include <gtest/gtest.h>

#include "Core/Files.h"
#include "Engine/Platform/Window.h"
#include "Engine/Render/Atlas.h"
#include "Engine/Render/Pictures.h"
#include "Engine/Text/Direction.h"
#include "Engine/Text/Fonts.h"
#include "Engine/Text/Letters.h"
#include "Engine/Text/TextLayout.h"

namespace Engine {
namespace {

std::array<int, 3> PixelAt(const std::vector<uint8_t>& pixels, int x, int fromTop) {
    const uint8_t* pixel = &pixels[(static_cast<size_t>(fromTop) * 100 + x) * 4];
    return {pixel[0], pixel[1], pixel[2]};
}

TEST(Drawing, ShowsShapesPicturesAndClipsWithoutADisplay) {
    Window window({"test", 100, 80, false});
    DrawList list;
    Painter painter(list, {0, 0, 100, 80});
    painter.Fill({10, 10, 40, 40}, {1, 0, 0, 1}, 20);
    const uint8_t green[] = {0, 255, 0, 255};
    painter.PushClip({60, 0, 10, 80});
    painter.Draw(*Pictures::FromPixels("green", 1, 1, green), {50, 0, 50, 80});
    painter.PopClip();
    window.Begin({0, 0, 1, 1});
    window.Draw(list);
    const std::vector<uint8_t> pixels = window.ReadPixels();
    using Rgb = std::array<int, 3>;
    EXPECT_EQ(PixelAt(pixels, 30, 49), (Rgb{255, 0, 0}));  // Y counts from below
    EXPECT_EQ(PixelAt(pixels, 11, 68), (Rgb{0, 0, 255}));  // the round corner
    EXPECT_EQ(PixelAt(pixels, 55, 10), (Rgb{0, 0, 255}));
    EXPECT_EQ(PixelAt(pixels, 65, 10), (Rgb{0, 255, 0}));
}

TEST(Drawing, AGrowingWindowLeavesNoOldSizesBehind) {
    const std::string usual = Pictures::Folder(), folder = testing::TempDir() + "art";
    Core::WriteFile(folder + "/Wall.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 16 9"/>)");
    Pictures::SetFolder(folder);
    const std::weak_ptr<Texture> passed = Pictures::Find("Wall", {1600, 900})->Texture;
    const std::shared_ptr<Sprite> shown = Pictures::Find("Wall", {1700, 956});
    Pictures::Find("Wall", {1800, 1012});
    EXPECT_TRUE(passed.expired());
    EXPECT_EQ(Pictures::Find("Wall", {1700, 956}), shown);
    Pictures::SetFolder(usual);
}

TEST(Drawing, ThinLinesAreSeenWhereverTheyLie) {
    Window window({"test", 100, 80, false});
    DrawList list;
    Painter painter(list, {0, 0, 100, 80});
    for (int i = 0; i < 10; ++i) painter.Fill({0, static_cast<float>(i) * 7.1f, 100, 0.6f}, {1, 0, 0, 1});
    window.Begin({0, 0, 1, 1});
    window.Draw(list);
    const std::vector<uint8_t> pixels = window.ReadPixels();
    int lines = 0;
    for (int y = 0; y < 80; ++y) lines += PixelAt(pixels, 50, y) == std::array{255, 0, 0};
    EXPECT_EQ(lines, 10);
}

TEST(Drawing, NoLineStandsAtTheLeftEdgeOfAPicture) {
    Window window({"test", 100, 80, false});
    DrawList list;
    Painter painter(list, {0, 0, 100, 80});
    const auto texture = std::make_shared<Texture>(1, 1);
    texture->Write(0, 0, 1, 1, std::array<uint8_t, 4>{0, 0, 255, 255});
    for (int i = 0; i < 80; ++i)  // the edge lies in the middle of a pixel
        painter.Draw({"", texture},
                     {static_cast<float>(i % 40) + 0.5f, static_cast<float>(i), 20 + static_cast<float>(i) * 0.37f, 1});
    window.Begin({0, 0, 1, 1});
    window.Draw(list);
    const std::vector<uint8_t> pixels = window.ReadPixels();
    for (int y = 0; y < 80; ++y)
        for (int x = 0; x < 100; ++x) EXPECT_EQ(PixelAt(pixels, x, y), (std::array{0, 0, 255}));
}

// After a while a copy stands for what lies behind and does not change.
TEST(Drawing, WhatLiesBehindIsSeenAsItIsAlsoWhenItChangesAfterALongTime) {
    using Rgb = std::array<int, 3>;
    Window window({"test", 100, 80, false});
    const auto texture = std::make_shared<Texture>(1, 1);
    const auto paint = [&](const std::array<uint8_t, 4>& color) { texture->Write(0, 0, 1, 1, color); };
    const auto tint = std::make_shared<Material>();
    float width = 50;
    Color ground{0, 0, 1, 1};
    const auto seen = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            DrawList behind, moving;
            Painter back(behind, {0, 0, 100, 80});
            back.Draw({"", texture}, {0, 0, width, 80});
            back.Material = tint;
            back.Fill({0, 60, 100, 20}, {1, 1, 1, 1});
            Painter(moving, {0, 0, 100, 80}).Fill({static_cast<float>(i), 0, 1, 10}, {1, 1, 1, 1});
            window.Begin(ground);
            window.Draw(behind), window.Draw(moving);
        }
        const std::vector<uint8_t> pixels = window.ReadPixels();
        return std::array{PixelAt(pixels, 40, 40), PixelAt(pixels, 90, 40), PixelAt(pixels, 90, 10)};
    };
    const Rgb red{255, 0, 0}, green{0, 255, 0}, blue{0, 0, 255}, white{255, 255, 255};
    paint({255, 0, 0, 255});
    EXPECT_EQ(seen(1), (std::array{red, blue, white}));
    EXPECT_EQ(seen(30), (std::array{red, blue, white}));
    paint({0, 255, 0, 255});
    EXPECT_EQ(seen(1), (std::array{green, blue, white})) << "another picture";
    EXPECT_EQ(seen(30), (std::array{green, blue, white}));
    tint->Color = {1, 0, 0, 1};
    EXPECT_EQ(seen(1), (std::array{green, blue, red})) << "another colour of its material";
    EXPECT_EQ(seen(30), (std::array{green, blue, red}));
    width = 100;
    EXPECT_EQ(seen(1), (std::array{green, green, red})) << "another size";
    width = 50;
    EXPECT_EQ(seen(30), (std::array{green, blue, red}));
    ground = {1, 1, 1, 1};
    EXPECT_EQ(seen(1), (std::array{green, white, red})) << "another ground";
}

TEST(Drawing, PicturesOutliveTheWindowThatShowedThem) {
    const uint8_t green[] = {0, 255, 0, 255};
    const auto picture = Pictures::FromPixels("green", 1, 1, green);
    for (int i = 0; i < 2; ++i) {
        Window window({"test", 100, 80, false});
        DrawList list;
        Painter(list, {0, 0, 100, 80}).Draw(*picture, {0, 0, 100, 80});
        window.Begin({0, 0, 1, 1});
        window.Draw(list);
        EXPECT_EQ(PixelAt(window.ReadPixels(), 50, 40), (std::array{0, 255, 0})) << "window " << i;
    }
}

TEST(Drawing, PutsAScreenOfTextAndShapesIntoOneBatch) {
    Atlas::Clear();
    DrawList list;
    Painter painter(list, {0, 0, 500, 500});
    for (int i = 0; i < 20; ++i) {
        painter.Fill({0, i * 20.0f, 100, 20}, {}, 4);
        TextLayout("Wick " + std::to_string(i), {}, 0).Paint(painter, {0, i * 20.0f});
    }
    EXPECT_EQ(list.Batches.size(), 1u);
}

TEST(TextLayout, ALineFadesWhereItsListEnds) {
    const TextLayout line("lantern", {.Size = 20, .LineSpacing = 1}, 0);
    const auto clarity = [&](float lowestSeen) {  // of 255
        DrawList list;
        Painter painter(list, {0, lowestSeen, 100, 100});
        line.Paint(painter, {0, 20});
        return list.Vertices.empty() ? 0 : list.Vertices.front().Color >> 24;
    };
    EXPECT_EQ(clarity(0), 255u);
    EXPECT_GT(clarity(6), 0u);
    EXPECT_LT(clarity(6), 255u);
    EXPECT_EQ(clarity(12), 0u) << "less than half of it can be seen";
}

TEST(TextLayout, CountsLettersWithTheirMarksInEveryScript) {
    const std::pair<const char*, int> texts[] = {{"Wick, ahoy", 10},
                                                 {"e\u0301te\u0301", 3},
                                                 {"<color=Coral>Oh</color>\nno", 4},
                                                 {"\u0646\u064E\u062C\u0652\u0645", 3},  // a star in Arabic
                                                 {"\u0917\u093F\u0928", 2},              // a vowel that stands before
                                                 {"\U0001F680!", 2},
                                                 {"a\U0001F1E9\U0001F1EAb", 3},  // a flag
                                                 {"a\uFFFFb", 3}};               // no character, but it can be sent
    for (const auto& [text, count] : texts) EXPECT_EQ(TextLayout(text, {}, 0).LetterCount(), count) << text;
}

TEST(TextLayout, SignsStayBeforeTheirFiguresWhereWordsRunToTheLeft) {
    for (const std::string text : {"\u0643 -5%", "-5 \u0643", "\u0643 +5k"}) {
        const TextLayout layout(text, {}, 0);
        const int sign = static_cast<int>(text.find_first_of("+-"));
        EXPECT_LT(layout.PlaceOf(sign).x, layout.PlaceOf(sign + 1).x) << text;
    }
}

TEST(TextLayout, LinesThatRunToTheLeftBeginAtTheRight) {
    const std::string lamp = "\u0645\u0635\u0628\u0627\u062D";
    const float width = TextLayout::PreferredWidth(lamp, {});
    const TextLayout broken(lamp + " " + lamp + " " + lamp, {}, width * 2.5f);
    const int secondLine = static_cast<int>(lamp.size() + 1) * 2;
    EXPECT_LT(broken.PlaceOf(secondLine).y, 0);
    EXPECT_NEAR(broken.PlaceOf(secondLine).x, broken.PlaceOf(0).x, 0.1f);

    const TextLayout cut(lamp + " " + lamp, {.MaxLines = 1}, width * 1.1f);
    EXPECT_EQ(cut.CharacterAt(cut.PlaceOf(0) + Vector2(1, -5)), 0);  // the dots take the last letters, not the first
}

TEST(TextLayout, ForWhoReadsFromTheRightASentenceMayBeginWithAForeignName) {
    for (const bool fromRight : {false, true}) {
        ReadsFromRight = fromRight;
        const TextLayout line("Nell \u0645", {}, 0);
        EXPECT_EQ(line.PlaceOf(0).x > line.PlaceOf(5).x, fromRight);
    }
    ReadsFromRight = false;
}

// In a list they would be cut off.
TEST(TextLayout, ArabicMarksDoNotStandOutOfTheirLines) {
    DrawList letters;
    Painter painter(letters, {-1000, -1000, 2000, 2000});
    const TextLayout text("\u0623\u062C\u0631", {.Size = 20, .Bold = true, .LineSpacing = 1.2f}, 0);
    text.Paint(painter, {0, 0});
    float highest = -INFINITY, lowest = INFINITY;
    for (const Vertex& vertex : letters.Vertices)
        highest = std::max(highest, vertex.Position.y), lowest = std::min(lowest, vertex.Position.y);
    EXPECT_LE(highest, 1);
    EXPECT_GE(lowest, -text.Size().y - 1);
}

TEST(TextLayout, PlayersSeeTheEmojiOfOthers) {
    EXPECT_NE(Fonts::Find("Inter", false, 0x1F600), Fonts::Find("Inter", false, 'x'));
}

TEST(TextLayout, BreaksLinesWhereWordsEnd) {
    const TextStyle style{.Size = 16};
    const float word = TextLayout::PreferredWidth("lantern", style);
    EXPECT_EQ(TextLayout("lantern lantern lantern", style, word * 1.5f).LineCount(), 3);
    EXPECT_EQ(TextLayout("lantern lantern lantern", style, word * 2.5f).LineCount(), 2);
    EXPECT_NEAR(TextLayout("lantern lantern", style, word * 1.5f).Size().x, word, 0.1f);  // without the blank
    EXPECT_EQ(TextLayout("lantern\n\nlantern", style, 0).LineCount(), 3);
    EXPECT_GT(TextLayout("lantern", style, word / 2).LineCount(), 1);  // a word without room
    const TextLayout shrunk("lantern", {.Size = 16, .LeastSize = 12}, word * 0.9f);
    EXPECT_FALSE(shrunk.IsCramped());
    EXPECT_NEAR(shrunk.Size().x, word * 14 / 16, 0.5f);
    EXPECT_TRUE(TextLayout("lantern", {.Size = 16, .LeastSize = 12}, word / 2).IsCramped());
    const TextLayout single("lantern lantern", {.Size = 16, .LeastSize = 12, .Wrap = false}, word * 1.8f);
    EXPECT_EQ(single.LineCount(), 1);
    EXPECT_LE(single.Size().x, word * 1.8f);
    EXPECT_EQ(TextLayout("a b c d e f g", {.Size = 16, .MaxLines = 1}, word).LineCount(), 1);
    EXPECT_NEAR(TextLayout::PreferredWidth("<color=#ff0000>lan</color>tern", style), word, 0.5f);
    EXPECT_NEAR(TextLayout::PreferredWidth("lantern", {.Size = 32}), word * 2, 0.5f);
}

TEST(TextLayout, JapaneseLinesEndWhereOneCanPause) {
    const auto broken = [](std::string_view text, float letters) {
        const TextLayout layout(text, {.Size = 16}, letters * 16);
        std::string lines;
        for (size_t at = 0, length; at < text.size(); at += length) {
            if (at > 0 && layout.PlaceOf(static_cast<int>(at)).y < layout.PlaceOf(static_cast<int>(at) - 1).y)
                lines += '/';
            CharacterAt(text, at, length);
            lines += text.substr(at, length);
        }
        return lines;
    };
    EXPECT_EQ(broken("ネズミだったんだよ", 4.5f), "ネズミ/だった/んだよ");
    EXPECT_EQ(broken("もう2回聞いたよ", 3.5f), "もう/2回聞/いたよ");
    EXPECT_EQ(broken("灯りをつけた。", 5.5f), "灯りを/つけた。");
    EXPECT_EQ(broken("今、クルーを見た。", 4.5f), "今、/クルー/を見た。");
}

TEST(TextLayout, KnowsThePlacesOfCharacters) {
    const TextLayout text("ab\ncd", {.Size = 20}, 0);
    EXPECT_EQ(text.PlaceOf(0), Vector2(0, 0));
    EXPECT_GT(text.PlaceOf(1).x, 5);
    EXPECT_LT(text.PlaceOf(3).y, -20);
    for (int character : {0, 1, 3, 4}) EXPECT_EQ(text.CharacterAt(text.PlaceOf(character) + Vector2(1, -5)), character);

    const std::string lamp = "\u0645\u0635\u0628\u0627\u062D";  // whose words run to the left
    const TextLayout arabic(lamp, {.Size = 20}, 0);
    const int end = static_cast<int>(lamp.size());
    EXPECT_NEAR(arabic.PlaceOf(0).x, arabic.Size().x, 0.1f);
    EXPECT_NEAR(arabic.PlaceOf(end).x, 0, 0.1f);
    for (int character = 0; character <= end; character += 2)
        EXPECT_EQ(arabic.CharacterAt(arabic.PlaceOf(character) + Vector2(0.1f, -5)), character);
}

}  // namespace
}  // namespace Engine
