/*
 * Turns a small set of HTML tags into attributed text. The markup is first flattened to one string
 * with newlines for its breaks; then Converter replaces one element after another by its styled
 * inside, until no tag is left or one can't be paired. convert and converted call each other for
 * nested elements and hand the enclosing tag down, so that bold in italic, or the reverse, gets a
 * style of its own.
 */
#include "app/ZQFramework/Category/NSAttributedString/HTML.h"

#include "platform/core/Log.h"

#include <QRegularExpression>

namespace {
// A marker and not a newline, since the last pattern strips the whitespace after a break: of two
// newlines in a row it would swallow the second.
const QString lineBreak = "{BR}";

// One line of text with line breaks marked and only the tags that give it a style.
QString normalized(QString html) {
    // The order matters. The outermost tags go first, so that they leave no breaks at the ends,
    // and a closing tag with an opening one after it is taken as a pair before either is taken
    // alone, or the gap would double: "<p>a</p> <p>b</p>" becomes "a</p> <p>b" and then a, two
    // breaks, b.
    static const std::pair<QRegularExpression, QString> steps[] = {
        {QRegularExpression(R"([\s]+)"), " "},
        {QRegularExpression(R"(^<(p|div)[^>]*>)"), ""},
        {QRegularExpression(R"(</(p|div)>$)"), ""},
        {QRegularExpression(R"((</(p|div)>)([\s]*)(<(p|div)[^>]*>))"), lineBreak + lineBreak},
        {QRegularExpression(R"(<(p|div)[^>]*>)"), lineBreak + lineBreak},
        {QRegularExpression(R"(</(p|div)>)"), lineBreak + lineBreak},
        {QRegularExpression(R"(<br[^>]*>)"), lineBreak},
        {QRegularExpression(R"(</?(?!a|b|i|em|strong)\w+[^>]*>)"), ""},
        {QRegularExpression(R"(\{BR\}\s*)"), lineBreak},
    };
    for (const auto& [pattern, text] : steps)
        html.replace(pattern, text);
    return html.replace(lineBreak, "\n");
}

bool isBold(const QString& tag) { return tag == "b" || tag == "strong"; }
bool isItalic(const QString& tag) { return tag == "i" || tag == "em"; }

QString styleOf(const QString& tag, const QString& parentTag, const QString& current) {
    if (isBold(tag)) return isItalic(parentTag) ? "italic-italic" : "bold";
    if (isItalic(tag)) return isBold(parentTag) ? "italic-italic" : "italic";
    return current;
}

class Converter {
public:
    explicit Converter(const HTMLStyles& styles) : styles(styles) {
        paragraph.lineSpacing = std::max(0.0, styles("normal", "lineSpacing").toDouble());
        paragraph.alignment = NSTextAlignment(styles("normal", "textAlignment").toInt());
    }

    NSAttributedString convert(const QString& html, const QString& parentTag) const {
        const QString ownStyle = parentTag == "a" ? "link" : styleOf(parentTag, {}, "normal");
        NSAttributedString text(html, attributes("normal"));
        static const QRegularExpression tags("<([^>/][^> ]*)[^>]*>|</[^>]*>");
        // Each pass searches the changed text from its start, as a replacement shifts what follows
        // and may leave tags that were nested in the element.
        for (auto tag = tags.match(text.string()); tag.hasMatch(); tag = tags.match(text.string())) {
            const QString name = tag.captured(1);
            const QRegularExpression whole(
                QString("<%1[^>]*>(.*?)</%1>").arg(QRegularExpression::escape(name)),
                QRegularExpression::DotMatchesEverythingOption);
            // A closing tag without an opening one captures no name. Like an unclosed tag it has
            // to end the loop, which would find it again forever.
            const auto element = name.isEmpty() ? QRegularExpressionMatch() : whole.match(text.string());
            if (!element.hasMatch()) {
                LogWarning("NOT found: regString:%1 %2", whole.pattern(), text.string());
                break;
            }
            text.replaceCharacters({element.capturedStart(), element.capturedLength()},
                                   converted(element.captured(1), name, styleOf(name, parentTag, ownStyle)));
        }
        return text;
    }

private:
    // The inside of an element, with what is nested in it. What is left there comes next in the text around
    // it.
    NSAttributedString converted(QString inside, const QString& tag, const QString& style) const {
        // The lazy match ends at the first closing tag, so an element nested in one of the same
        // name leaves its opening tag here.
        inside.remove(QRegularExpression(QString("</?%1[^>]*>").arg(QRegularExpression::escape(tag))));
        NSAttributedString text(inside, attributes(style));
        static const QRegularExpression nested("<[^/>]+>(.*?)</[^>]+>",
                                               QRegularExpression::DotMatchesEverythingOption);
        // Positions found in inside hold for text too, which was just made from it. With
        // "x<i>y</i>" inside a b element, x is bold and y gets "italic-italic".
        const auto inner = nested.match(inside);
        if (inner.hasMatch())
            text.replaceCharacters({inner.capturedStart(), inner.capturedLength()},
                                   convert(inner.captured(), tag));
        return text;
    }

    QVariantMap attributes(const QString& style) const {
        return {{NSFontAttributeName, styles(style, "font")},
                {NSForegroundColorAttributeName, styles(style, "textColor")},
                {NSParagraphStyleAttributeName, QVariant::fromValue(paragraph)}};
    }

    const HTMLStyles& styles;
    NSParagraphStyle paragraph;
};
}

NSAttributedString attributedStringWithHTML(const QString& html, const QString& parentTag,
                                            const HTMLStyles& styles) {
    return Converter(styles).convert(normalized(html), parentTag);
}

NSAttributedString attributedStringWithHTML(const QString& html, const QMap<QString, QVariantMap>& styles) {
    return attributedStringWithHTML(html, {}, [&styles](const QString& style, const QString& attribute) {
        return styles.value(style).value(attribute);
    });
}
