/*
 * Checks how CZQFontEngine picks a face for a family, weight and style, how fonts of a book come
 * and go, and which font steps in for a character that the chosen one lacks. Book fonts are
 * registered with a function that reads them, and by counting its calls the tests see when and how
 * often a file is read. The expected names require certain fonts to be installed, among them Noto
 * Sans, LXGW WenKai and Material Icons.
 */
#include "engine/fonts/CZQFontEngine.h"
#include "engine/fonts/GlyphLoader.h"

#include <iterator>
#include <thread>

#include <QByteArray>

#include <gtest/gtest.h>

namespace engine {

namespace {

// Looks for the regular upright face and reads its whole file, to serve as the bytes of a book's
// font.
FileContent readFont(const std::string& family) {
    return FileContent::ofFile(InstalledFonts::find(family, false, false).path);
}

// The text is Base64 of what qCompress produces, that is zlib data behind a length of four bytes,
// which qUncompress needs.
std::shared_ptr<const FontFace> openPacked(const char* font) {
    return FontFace::openMemory(FileContent(qUncompress(QByteArray::fromBase64(font)).toStdString()), false,
                                false);
}

// Each test gets a new engine, so book fonts of one test are not seen by the next. Style 1 asks
// for italic.
struct FontEngine : testing::Test {
    Font select(const std::string& family, int weight = 400, int style = 0) {
        return fonts.selectFont({family}, FontSlot::Latin, weight, style);
    }
    CZQFontEngine fonts;
};

TEST_F(FontEngine, PrefersRealBoldAndItalicFaces) {
    Font bold = select("serif", 700), italic = select("serif", 400, 1);
    EXPECT_TRUE(bold.face->isBold());
    // A real bold face needs no added weight, and a real italic one no slant. The Chinese font has
    // no italic face here, so it is slanted instead.
    EXPECT_EQ(bold.extraWeight(), 0);
    EXPECT_TRUE(italic.face->isItalic());
    EXPECT_FALSE(italic.isSlanted());
    Font chinese = fonts.selectFont({"serif"}, FontSlot::Chinese, 400, 1);
    EXPECT_TRUE(chinese.isSlanted());
}

// In this font an "a" is made of two letters, each of which is made of two others, and so on 17 times.
TEST_F(FontEngine, AFontWithALetterOfCountlessLettersIsGivenUp) {
    const auto face = openPacked(
        "AAAEkHjarZS/L0NRFMe/993Xaqu0SiQWeRGDQSIRERIJA4OEEASDhKdKJS0NJZgMBoPBH2AwGCUWoz/AIP4Gg6F/AJPK872n1eCK"
        "yWm+95zzuT96c+89DwpADMfQ8KZme3pnFyYHSa6plXTeL2DPxCrOvG8jd7g++D48zXyEustm/LXVt9FHwCmzvz9LEDpSV4DuY96Z"
        "zRcPuk8ZQS+ymchtp30gdcGcYzCd9w8Kga/amL8w97b8fEaXW9KA28J8qbC9W+S+aG7B9EM7i+ocIcZr/OGL78U9vpv6mozNj09g"
        "BF4QaC8Y4P95Ml7GqBfnTlZXQrT4OFx00YfpFRz4WA0C5uKDy+Cmtr547XFF7lTRZHWUnyrctDKzMqaDa/G4pP3OtXBtcVe4a/GQ"
        "8JDFw8LDFq8TXmfxiPCIxaPCoxaPCY9ZvF54vcXjwuMWbxDeYPFG4Y0WTwhPWDwpPGnxJuFNFk8JT9XurnqPy4mhV44p4RfTJeER"
        "zlOf8yrvyDHv2rTqx5Rm0/NfqlonNUTNUTnqhGIt4ZZ6oJ4p1qFi7ahuapRaoorUGXVlalZkdtvMyomJzOklYSqaJ/VeMhHfW7+p"
        "BDdKaN5GJTb3EqnGLqPWahxm3I4x7GOTO5tBBhv8buRYLTs1+uk1/rQP3SSJ9g==");
    // The font opens without complaint; the trouble appears only once the letter is loaded.
    ASSERT_TRUE(face);
    // "b" is measured first to show that the font works. Two letters at each of 17 steps make 2^17
    // = 131,072 parts for "a", and after that attempt the whole face is given up, "b" included.
    face->ink('b');
    EXPECT_TRUE(face->has('b'));
    face->ink('a');
    EXPECT_FALSE(face->has('b')); // the text shows in another font
}

// In this font an "a" is a picture that claims 32,000 by 32,000 points.
TEST_F(FontEngine, AFontWithAHugePictureForALetterIsGivenUp) {
    const auto face = openPacked(
        "AAADFHjalVI7SwNBEP7uocQYNZWFil6RwkLwUYiFRZQEE5BEVCSFoGeMiXCnwRcRFIKdnT8gRVIL/gFttPIv2FmmUGxMISjr"
        "zO4mGBDBWfab+WaG2Zm5gwGgG2VYmEivjE9ByR3dzazvFhU1hgjG8t7pjuYJgkQh525rfkUwXSCH5o8EkYJ/VNL8hSDg7Web"
        "8XeCkO+WdH2Twdlz/ZzmDsF6cf/wSPMzjh9u7ep6ZoWgBMvM0MsdZG9DddLUU3hEuxg/SXwtuYgoHCEsR8wAliPzDdWbydM7"
        "khm0F9Yh2OCebDrMXSEUiqquLNFyqJJFhERWxeez8v8rR/e60TfbIH8dv4hVl/4Ara71vprFzMgNZdonZhdHVFRKhL+hzDJp"
        "a0F5TYTpRLmcEF91tmjiad6C3UXOAD8tbRO9xJRtk9Wv7U6yhxHHCXbhYRk55HFMlouDlrepLfwtRmsbIeqO/7mwvh6Hi3t5"
        "53IptdATHAgS7UkmYsvAOfjK4a8/3qqkBpOxudVS5fV+kr0P1UbaD41woHxr9NVgPNVGy5yejKdiN/ObF9+0o19E");
    ASSERT_TRUE(face);
    // Looking up the letter does not load its picture, so the face still counts as good here.
    // 32,000 by 32,000 is 1,024,000,000 points, and trying to render them makes the face give up
    // its letters.
    EXPECT_TRUE(face->has('a'));
    Font font;
    font.face = face;
    renderGlyph(font, 'a', 20, {});
    EXPECT_FALSE(face->has('a'));
}

TEST_F(FontEngine, ABooksFontGoesWithTheBook) {
    Font before = select("Fancy");
    fonts.addBookFont("Fancy", 400, 0, [] { return readFont("Noto Sans"); });
    Font dressed = select("Fancy");
    EXPECT_EQ(dressed.face->familyName(), "Noto Sans");
    EXPECT_EQ(select("FANCY").face, dressed.face);
    // Only a face of weight 400 was added, so the missing 700 - 400 = 300 has to be made up when
    // drawing.
    EXPECT_EQ(select("Fancy", 700).extraWeight(), 300);
    fonts.forgetBookFonts();
    // With the book's font forgotten, the name leads to the same substitute as before it was
    // added.
    EXPECT_EQ(select("Fancy"), before);
    EXPECT_GT(dressed.face->advance('x'), 0); // still good for who holds it
}

TEST_F(FontEngine, SkipsABooksFontThatIsNone) {
    // The bytes are no font, which comes out only when they are read; the next family of the list
    // then takes over.
    fonts.addBookFont("Broken", 400, 0, [] { return FileContent("no font"); });
    Font font = fonts.selectFont({"broken", "sans-serif"}, FontSlot::Latin, 400, 0);
    EXPECT_EQ(font.face->familyName(), "Noto Sans");
}

TEST_F(FontEngine, ReadsABooksFontOnlyWhenTextNeedsIt) {
    int reads = 0;
    // Two chapters declare the same font. Neither declaration reads it, and the bold request later
    // uses the face that is already open.
    for (int chapter = 0; chapter < 2; chapter++)
        fonts.addBookFont("Fancy", 400, 0, [&] { return reads++, readFont("Noto Sans"); });
    EXPECT_EQ(reads, 0);
    select("Fancy");
    select("Fancy", 700);
    EXPECT_EQ(reads, 1);
}

TEST_F(FontEngine, ReadsAFileOfTheBookOnceForAllItsNames) {
    int reads = 0;
    // The comma operator counts the call and then returns the font.
    const auto read = [&] { return reads++, readFont("Noto Sans"); };
    for (const std::string name : {"One", "Other"})
        fonts.addBookFont(name, 400, 0, read, "a.ttf");
    // The same file under another style becomes a face of its own, which reports the italic style
    // it was declared with.
    fonts.addBookFont("Italic", 400, 1, read, "a.ttf");
    fonts.addBookFont("Else", 400, 0, read, "b.ttf");
    EXPECT_EQ(select("One").face, select("Other").face);
    EXPECT_TRUE(select("Italic").face->isItalic());
    EXPECT_FALSE(select("One").face->isItalic());
    EXPECT_NE(select("Else").face, select("One").face);
    // One read serves "One" and "Other", one "Italic", and one "Else", whose file has another name
    // although its bytes are the same.
    EXPECT_EQ(reads, 3);
}

TEST_F(FontEngine, ReadsNoMoreOfABooksFontsThanItCanNeed) {
    int count = 0;
    for (const std::string family : {"A", "B", "C", "D"}) {
        // Each file has 101 MiB and is no font, yet it counts towards what may be read. After "A"
        // and "B", 202 MiB together, "C" and "D" are not read any more.
        fonts.addBookFont(family, 400, 0, [&] { return ++count, FileContent(std::string(101 << 20, ' ')); });
        select(family);
    }
    EXPECT_EQ(count, 2);
}

TEST_F(FontEngine, FindsAnotherFaceForWhatAFontLacks) {
    Font latin = select("serif");
    for (char32_t character : U"汉𠮷→🎉") {
        // The loop also meets the zero that ends the literal.
        if (!character) continue;
        Font font = fonts.fontFor(latin, character);
        EXPECT_TRUE(font.face->has(character)) << static_cast<uint32_t>(character);
    }
    EXPECT_EQ(fonts.fontFor(latin, U'a'), latin);
    const auto box = fonts.fontFor(latin, char32_t(0x10FFFF)).face;
    EXPECT_GT(box->ink(char32_t(0x10FFFF)).width, 0) << "what no font has shows as a box";
    // Where no font has the character, the given font comes back unchanged, and its face draws the
    // box.
    EXPECT_EQ(fonts.fontFor(latin, char32_t(0x10FFFF)), latin);
}

TEST_F(FontEngine, AsksTheBooksFontsForRareCharacters) {
    int reads = 0;
    const auto add = [&](const std::string& name, const std::string& installed) {
        // The name is captured by value because the function is called long after add() has
        // returned.
        fonts.addBookFont(name, 400, 0, [&reads, installed] { return reads++, readFont(installed); });
    };
    const auto familyFor = [&](const Font& font, char32_t character) {
        return fonts.fontFor(font, character).face->familyName();
    };
    add("Latin", "Noto Sans");
    add("Chinese", "LXGW WenKai");
    add("Icons", "Material Icons");
    const Font both = fonts.selectFont({"Latin", "Missing", "Chinese"}, FontSlot::Chinese, 400, 0);
    EXPECT_EQ(both.face->familyName(), "Noto Sans");
    EXPECT_EQ(familyFor(both, U'汉'), "LXGW WenKai"); // the style names it
    const Font one = fonts.selectFont({"Latin"}, FontSlot::Chinese, 400, 0);
    EXPECT_NE(familyFor(one, U'汉'), "LXGW WenKai");
    // So far "Latin" and "Chinese" were read once each. The second style does not name "Chinese",
    // so an installed font supplies the character and nothing more is read.
    EXPECT_EQ(reads, 2);
    // A private use character, for which the book's own fonts are asked even if the style does not
    // name them.
    constexpr char32_t icon = 0xE5CD;
    EXPECT_EQ(familyFor(one, icon), "Material Icons");
    for (char32_t missing = 0x100000; missing < 0x100010; ++missing)
        fonts.fontFor(one, missing);
    // "Icons" adds two reads to the two before. The 16 missing characters add none, so a failed
    // search does not read the files again.
    EXPECT_EQ(reads, 4) << "a font is looked into once, and read once more when it is used";
}

TEST_F(FontEngine, KnowsWhichCharactersShowAsOne) {
    // Lengths count code points, and 0 means that nothing is joined. The keycap is a digit, a
    // variation selector and an enclosing mark, so 3; the family has four people and three
    // joiners, so 7. A flag takes two letters, which leaves the second flag for the next call.
    const std::pair<std::u32string, size_t> texts[] = {
        {U"❤️x", 2},
        {U"❤", 0},
        {U"❤\uFE0E", 0},
        {U"1️⃣2", 3},
        {U"12", 0},
        {U"⭐️⭐", 2},
        {U"🇨🇳🇫🇷", 2},
        {U"🇨x", 0},
        {U"👍🏽👍", 2},
        {U"👨‍👩‍👧‍👦，", 7},
        {U"😀‍😀‍😀", 1}, // a family that no font knows
        {U"e\u0302\u0301x", 3},
        {U"x\u0301\u0301", 0},
    };
    for (const auto& [text, length] : texts) {
        const JoinedCharacters joined = fonts.findJoined(text);
        EXPECT_EQ(joined.length, length) << static_cast<uint32_t>(text[0]);
        // Whatever is to be shown in place of the sequence must exist in some font, or the reader
        // would see a box.
        EXPECT_TRUE(length == 0 || fonts.fontFor(select("serif"), joined.shown).face->has(joined.shown));
    }
    EXPECT_EQ(fonts.findJoined(U"e\u0302\u0301").shown, U'ế');
}

TEST_F(FontEngine, ManyThreadsMeasureWhileFontsChange) {
    Font latin = select("serif");
    int expected = latin.face->advance('m');
    std::atomic<int> wrong = 0;
    std::vector<std::jthread> threads;
    // The four threads use only "serif" and 32 Chinese characters, whose results must not depend
    // on "Fancy" coming and going in the main thread.
    for (int i = 0; i < 4; i++)
        threads.emplace_back([&] {
            for (int round = 0; round < 200; round++) {
                Font font = select("serif");
                if (font.face->advance('m') != expected) wrong++;
                for (char32_t character = 0x4E00; character < 0x4E20; character++)
                    if (!fonts.fontFor(font, character).face->has(character)) wrong++;
            }
        });
    for (int round = 0; round < 50; round++) {
        fonts.addBookFont("Fancy", 400, 0, [] { return readFont("Noto Sans"); });
        fonts.forgetBookFonts();
    }
    // Destroying a jthread joins it, so the count is final when it is checked.
    threads.clear();
    EXPECT_EQ(wrong, 0);
}

}

}
