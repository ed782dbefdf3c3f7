#include "app/ZQ50UI/Labels/ZQ50HtmlLabel.h"

#include "app/ZQFramework/Category/FontHacker.h"
#include "app/ZQFramework/Category/NSAttributedString/HTML.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

#include <QRegularExpression>
#include <QTextDocumentFragment>

REGISTER_CLASS(ZQ50HtmlLabel)

namespace {
constexpr double htmlFontSize = 12;
constexpr double htmlLineHeight = 18;
constexpr double htmlParagraphGap = 4;

QVariant htmlLook(const QString& style, const QString& attribute) {
    if (attribute == "textColor") return style == "link" ? Look::link() : Look::secondary();
    if (attribute != "font") return {};
    const bool isBold = style == "bold" || style == "italic-italic";
    return QVariant::fromValue(isBold ? FontHacker::getBlodFont(htmlFontSize)
                                      : FontHacker::getNormalFont(htmlFontSize));
}

// Entities become their characters, and empty paragraphs go.
void tidyHtmlText(NSAttributedString& text) {
    static const QRegularExpression leftover(R"(&#?\w+;|^\n+|\n+\z|(?<=\n)\n+)");
    qsizetype shift = 0;
    const QString before = text.string();
    for (const QRegularExpressionMatch& found : leftover.globalMatch(before)) {
        const bool isEntity = found.captured().startsWith('&');
        const QString plain = isEntity ? QTextDocumentFragment::fromHtml(found.captured()).toPlainText() : "";
        text.replaceCharacters({found.capturedStart() + shift, found.capturedLength()}, plain);
        shift += plain.size() - found.capturedLength();
    }
}
}

void ZQ50HtmlLabel::setHtml(const QString& html) {
    static const QRegularExpression picture("<img[^>]*>");
    html_ = html;
    NSAttributedString text = attributedStringWithHTML(QString(html).remove(picture), {}, htmlLook);
    tidyHtmlText(text);
    const NSParagraphStyle paragraph{.paragraphSpacing = htmlParagraphGap,
                                     .minimumLineHeight = htmlLineHeight};
    text.addAttribute(NSParagraphStyleAttributeName, QVariant::fromValue(paragraph), {0, text.length()});
    setAttributedText(text);
}

#include "moc_ZQ50HtmlLabel.cpp"
