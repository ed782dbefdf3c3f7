/*
 * Checks two ways of making styled text: from HTML, and by colouring listed words. described()
 * turns the styled runs into one line of text, so that a single comparison covers where each run
 * begins and ends, its style and its characters.
 */
#include "app/ZQFramework/Category/NSAttributedString/HTML.h"
#include "app/ZQFramework/Category/NSAttributedString/Sensitive.h"

#include <gtest/gtest.h>

namespace {
// Each stretch with its style: "normal:text|"
QString described(const QString& html) {
    const auto text = attributedStringWithHTML(html, {}, [](const QString& style, const QString& attribute) {
        // The style's name is handed back as its own text colour, so the foreground attribute of a
        // run tells which style it got. Other attributes get an invalid value.
        return attribute == "textColor" ? QVariant(style) : QVariant();
    });
    QString description;
    for (const auto& run : text.runs())
        description += run.attributes[NSForegroundColorAttributeName].toString() + ':' +
                       text.string().sliced(run.range.location, run.range.length) + '|';
    return description;
}
}

TEST(AttributedTexts, ComeFromHTML) {
    // A closing tag with nothing to close stays in the text as it is written. In the last case the
    // first "</b>" already ends the bold, so the second is left over as normal text.
    const std::pair<const char*, const char*> cases[] = {
        {"<p>one</p>  <p>two</p>", "normal:one\n\ntwo|"},
        {"<p>one<br/></p><p>two</p>", "normal:one\n\n\ntwo|"},
        {"a <b>bold</b>, <em>x <strong>both</strong></em> <u>u</u>",
         "normal:a |bold:bold|normal:, |italic:x |italic-italic:both|normal: u|"},
        {"<a href=\"x\">link</a>", "normal:link|"},
        {"stray </b> end", "normal:stray </b> end|"},
        {"<b><b>twice</b></b>", "bold:twice|normal:</b>|"},
    };
    for (const auto& [html, expected] : cases)
        EXPECT_EQ(described(html), expected) << html;
}

TEST(AttributedTexts, ShowSensitiveWordsInRed) {
    const auto text = sensitiveWarningAttributeString(NSAttributedString("xbxb"), "a;b;");
    // "b" stands at 1 and 3 in "xbxb", and only its first place is coloured. The semicolon at the
    // end of the list is part of the case.
    EXPECT_EQ(text.attribute(NSForegroundColorAttributeName, 1), QVariant(QColor(255, 78, 78)));
    EXPECT_FALSE(text.attribute(NSForegroundColorAttributeName, 3).isValid());
}
