#include "platform/ui/text/TextLayout.h"
#include "platform/ui/NSTextAttachment.h"

#include <QPainter>

#include <gtest/gtest.h>

namespace {
const QString story = "从前有一座山，山里有一座庙，庙里有一个老和尚在给小和尚讲故事。他讲的是什么故事呢？";

// With lines at 0 no number of lines is asked for, yet the truncating mode still cuts a text of
// extreme length, as the two million characters below show.
TextLayout::Options narrow(int lines = 0) {
    TextLayout::Options options;
    options.width = 150;
    options.numberOfLines = lines;
    options.font = UIFont::systemFontOfSize(15);
    options.paragraph.lineBreakMode = NSLineBreakMode::TruncatingTail;
    return options;
}
}

TEST(TextLayout, SetsLinesOneBelowTheOther) {
    const TextLayout text(story, narrow());
    // The story has 41 characters; at ten to a line they need five lines.
    EXPECT_EQ(text.lines().size(), 5);
    EXPECT_EQ(text.size().height(), 5 * 18);
    EXPECT_LE(text.size().width(), 150);
    EXPECT_FALSE(text.isTruncated());
}

TEST(TextLayout, ATextOfAnyLengthEndsAfterAnHoursReading) {
    const QString endless = QString("字").repeated(2'000'000);
    const TextLayout text(endless, narrow());
    EXPECT_TRUE(text.isTruncated());
    // In full it would be 200,000 lines or 3,600,000 points high. Below 100,000 points there is
    // room for at most 5,555 lines.
    EXPECT_LT(text.size().height(), 100'000);
    // Measuring alone has to stop at the same line as the layout, or a view sized by it would not
    // match its text.
    EXPECT_EQ(boundingSize(endless, narrow().font, {150, TextLayout::Unlimited}).height(),
              text.size().height());
}

TEST(TextLayout, QuotationMarksAreNarrowInLatinText) {
    // Subtracting the width of the bare word leaves the width of the two marks.
    const auto widthOfMarks = [](const QString& word) {
        return TextLayout("“" + word + "”", narrow()).size().width() -
               TextLayout(word, narrow()).size().width();
    };
    // Two marks of full width would take 30 points. In Latin text both together stay below one
    // Chinese character, beside a Chinese one they keep nearly all of it.
    EXPECT_LT(widthOfMarks("whale"), 15);
    EXPECT_GT(widthOfMarks("鲸"), 25);
}

TEST(TextLayout, ACentredTextLeavesNoCharacterAlone) {
    auto options = narrow();
    options.width = 150.5; // ten characters
    options.paragraph.alignment = NSTextAlignment::Center;
    // Centring may move characters between lines but not add a line: the count stays the quotient
    // rounded up, 11 giving 2 and 21 giving 3. The result is the length of the last line.
    const auto lastLine = [&](int characters) {
        const TextLayout text(QString("字").repeated(characters), options);
        const TextLayout::Line& last = text.lines().last();
        EXPECT_EQ(text.lines().size(), (characters + 9) / 10);
        EXPECT_NEAR(last.rect.center().x(), options.width / 2, 0.5);
        return last.range.length;
    };
    EXPECT_EQ(lastLine(10), 10);
    // Filling line after line would leave 10 and 1. At least five have to end up in the last line,
    // as in 6 and 5.
    EXPECT_GE(lastLine(11), 5);
    EXPECT_GE(lastLine(21), 5);
    // 10 and 6 is even enough and stays as it is.
    EXPECT_EQ(lastLine(16), 6);
    // Without centring the lines are simply filled, and a single character may be left over.
    options.paragraph.alignment = NSTextAlignment::Natural;
    EXPECT_EQ(TextLayout(QString("字").repeated(11), options).lines().last().range.length, 1);
}

TEST(TextLayout, ACentredTextKeepsItsWordsWhole) {
    auto options = narrow();
    options.paragraph.alignment = NSTextAlignment::Center;
    // The width is measured rather than written down, so the test holds for whatever Latin font is
    // installed.
    options.width = TextLayout("poems-gb", narrow()).size().width(); // too narrow for "poems-gbk"
    const QString name = "tang-poems-gbk";
    const TextLayout text(name, options);
    QStringList lines;
    for (const TextLayout::Line& line : text.lines())
        lines += name.mid(line.range.location, line.range.length);
    // Lines end after hyphens only. The short "gbk" stays alone, because evening out the lines
    // must not split a word.
    EXPECT_EQ(lines.join('|').toStdString(), "tang-|poems-|gbk");
}

// Also those that other fonts have in black, and those that are written with several characters.
TEST(TextLayout, ShowsEmojiInColourAndAsOne) {
    const auto options = narrow(1);
    const double width = TextLayout("😀", options).size().width();
    // A sequence that fell apart into its characters would come out wider than the one plain emoji
    // it is compared with.
    for (const QString emoji : {"❤️", "⭐", "1️⃣", "🇨🇳", "👍🏽", "👩‍❤️‍👨"}) {
        const TextLayout text(emoji, options);
        EXPECT_EQ(text.size().width(), width) << emoji.toStdString();
        QImage image(30, 20, QImage::Format_RGB32);
        image.fill(Qt::white);
        QPainter painter(&image);
        text.draw(painter, {0, 0});
        painter.end();
        // White, black and the greys between them have a saturation of 0, so a higher value in the
        // middle row proves that a coloured glyph was drawn.
        int saturation = 0;
        for (int x = 0; x < image.width(); ++x)
            saturation = qMax(saturation, image.pixelColor(x, 10).hsvSaturation());
        EXPECT_GT(saturation, 50) << emoji.toStdString();
    }
    // A digit without the keycap's additional characters remains ordinary text.
    EXPECT_LT(TextLayout("1", options).size().width(), width);
    // The four regional letters standing in a row have to pair up as two flags.
    EXPECT_EQ(TextLayout("😀🇨🇳🇫🇷", options).size().width(), TextLayout("😀😀😀", options).size().width());
}

// Qt alone would take a minute.
TEST(TextLayout, AnyNumberOfEmojiIsSetInLines) {
    // This emoji is a surrogate pair, so half the range's length is the number of emoji in a line.
    const qsizetype inLine = TextLayout(QString("😀").repeated(20), narrow()).lines()[0].range.length / 2;
    auto whole = narrow(); // as somebody writes it
    whole.paragraph.lineBreakMode = NSLineBreakMode::WordWrapping;
    // Ten thousand lines are more than the truncating mode keeps of the endless text above; with
    // word wrapping none may be lost.
    EXPECT_EQ(TextLayout(QString("😀").repeated(10'000 * inLine), whole).lines().size(), 10'000);
    // A joiner after each emoji ties them all into one sequence, which still has to be broken into
    // lines.
    EXPECT_GT(TextLayout(QString("😀\u200d").repeated(100'000), narrow()).lines().size(), 100) << "joined";
    // A hundred emoji already overflow the line, so any more must not change what is shown.
    EXPECT_EQ(TextLayout(QString("😀").repeated(100'000), narrow(1)).size().width(),
              TextLayout(QString("😀").repeated(100), narrow(1)).size().width());
}

TEST(TextLayout, AWordOfAnyLengthBreaksInTheSameWay) {
    const auto lineLengths = [](int letters) {
        QList<qsizetype> lengths;
        const TextLayout text("a b " + QString("w").repeated(letters) + " c d", narrow());
        for (const TextLayout::Line& line : text.lines())
            lengths << line.range.length;
        return lengths;
    };
    // few[1] is the length of a line filled with the long word alone. If it were 13, then 3,900
    // more letters would have to add exactly 300 lines and leave the first and the last as they
    // were.
    const QList<qsizetype> few = lineLengths(100), many = lineLengths(100 + 300 * few[1]);
    EXPECT_EQ(many.size(), few.size() + 300);
    EXPECT_EQ(many.first(), few.first());
    EXPECT_EQ(many.last(), few.last());
}

TEST(TextLayout, ALineStandsWhereItSaysHoweverManyAreAboveIt) {
    const TextLayout text(QString("字\n").repeated(2000), narrow());
    // Moves the text up by the line's own y, so that the line fills an image exactly one line
    // high. Without a clip the painter gives no hint of what is visible, and the result must be
    // the same.
    const auto drawn = [&](const TextLayout::Line& line, bool isClipped = true) {
        QImage image(30, 18, QImage::Format_RGB32);
        image.fill(Qt::white);
        QPainter painter(&image);
        if (isClipped) painter.setClipRect(image.rect());
        text.draw(painter, {0, -line.rect.y()});
        return image;
    };
    const TextLayout::Line &first = text.lines()[0], &late = text.lines()[1500];
    EXPECT_EQ(drawn(late), drawn(first));
    EXPECT_EQ(drawn(late, false), drawn(first));
    EXPECT_NE(drawn(late), drawn(text.lines()[2000])) << "empty";
    EXPECT_EQ(text.rectsForRange({late.range.location, 1}).value(0), late.rect);
    // The right edge of a line belongs to the position behind its last character.
    EXPECT_EQ(text.positionAtPoint(late.rect.topRight()), late.range.end());
}

TEST(TextLayout, AddsSpaceBetweenLinesOnly) {
    auto options = narrow(2);
    options.paragraph.lineSpacing = 6;
    EXPECT_EQ(TextLayout(story, options).size().height(), 18 + 6 + 18);
    EXPECT_EQ(TextLayout("一", options).size().height(), 18);
}

TEST(TextLayout, TruncatesWhereItIsTold) {
    for (const auto mode : {NSLineBreakMode::TruncatingHead, NSLineBreakMode::TruncatingMiddle,
                            NSLineBreakMode::TruncatingTail}) {
        auto options = narrow(1);
        options.paragraph.lineBreakMode = mode;
        const TextLayout text(story, options);
        EXPECT_TRUE(text.isTruncated());
        EXPECT_EQ(text.lines().size(), 1);
        EXPECT_LE(text.size().width(), 150);
        // Less than two characters' width may stay unused beside the ellipsis.
        EXPECT_GT(text.size().width(), 150 - 2 * 15) << "fills its line";
    }
    EXPECT_FALSE(TextLayout("短", narrow(1)).isTruncated());
    // Both lines are short; here the lost second line is what counts as truncation.
    EXPECT_TRUE(TextLayout("一\n二", narrow(1)).isTruncated());
}

// A label that is as wide as its text shows no less of it.
TEST(TextLayout, ATruncatedTextFitsItsOwnSize) {
    // A limit of one line cuts all four texts, a limit of two only the last.
    for (const char* text : {"苏小满\n二", "Walden\n2", "三国 abc\n😀", "苏小满\n二\n三"})
        for (const int lines : {1, 2}) {
            auto options = narrow(lines);
            options.width = TextLayout::Unlimited;
            const TextLayout natural(text, options);
            // The exact natural width leaves nothing to spare, so a rounding error would cost a
            // character or change the ellipsis.
            options.width = natural.size().width();
            const TextLayout shown(text, options);
            EXPECT_EQ(shown.size(), natural.size()) << text;
            EXPECT_EQ(shown.lines().last().range, natural.lines().last().range) << text << lines;
        }
}

TEST(TextLayout, FindsTheLinkUnderAPoint) {
    NSAttributedString text("见《红楼梦》一书");
    text.addAttribute(NSLinkAttributeName, "book:1", {1, 5});
    const TextLayout set(text, narrow());
    const QRectF link = set.rectsForRange({1, 5}).value(0);
    // Five characters of 15 points, the title with its brackets, from x = 15 to 90.
    EXPECT_NEAR(link.width(), 75, 1);
    EXPECT_EQ(set.linkAtPoint(link.center()).toString(), "book:1");
    EXPECT_FALSE(set.linkAtPoint({5, 5}).isValid());
    // The text ends at 120; a point beyond it must not count as its nearest character.
    EXPECT_FALSE(set.linkAtPoint({140, 5}).isValid());
}

TEST(TextLayout, GivesAnAttachmentItsRoom) {
    NSAttributedString text = attributedStringWithAttachment({UIImage::draw({30, 10}, [](QPainter&) {}), {}});
    text.append(NSAttributedString("字"));
    // 30 points for the image and 15 for the character.
    EXPECT_NEAR(TextLayout(text, narrow()).size().width(), 45, 1);
}

TEST(NSAttributedString, KeepsAttributesInPlace) {
    NSAttributedString text("abcdef", {{"x", 1}});
    text.addAttribute("y", 2, {2, 2});
    EXPECT_EQ(text.runs().size(), 3);
    text.replaceCharacters({2, 1}, "XYZ");
    // The new characters take over the attributes of the one they replace, so "y" now covers
    // "XYZd".
    EXPECT_EQ(text.string(), "abXYZdef");
    NSRange range;
    EXPECT_EQ(text.attribute("y", 4, &range), 2);
    EXPECT_EQ(range, (NSRange{2, 4}));
    text.removeAttribute("y", {0, text.length()});
    // Neighbouring runs whose attributes have become equal are joined again.
    EXPECT_EQ(text.runs().size(), 1);
    text.deleteCharacters({0, text.length()});
    EXPECT_EQ(text, NSAttributedString());
}
