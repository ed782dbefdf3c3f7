#include "app/Services/WebPages/Body/HTMLBody.h"

#include "platform/core/Bundle.h"
#include "platform/ui/web/UIWebView.h"

#include <QRegularExpression>
#include <QUrl>

namespace {
// Whatever somebody has written or pasted stays within the page, which can't be moved sideways.
const QString fittingStyle = "body {overflow-wrap: break-word}"
                             "body > p:first-child, body > :first-child > p:first-child {margin-top: 0}"
                             "body * {max-width: 100%; box-sizing: border-box}"
                             "pre, [style*='nowrap'] {white-space: pre-wrap !important}"
                             "img {height: auto !important; clear: both; display: block; margin: 5px auto}";
// A table is as wide as its longest words; where that is too wide, its widest columns may break theirs.
const QString fittingScript = R"(
for (const image of document.images) {
    image.removeAttribute('width');
    image.alt ||= ''; // else a missing one shows a torn sheet
}
const rightOf = element => element.getBoundingClientRect().right;
for (const table of document.querySelectorAll('table')) {
    let cells = [...table.querySelectorAll('td, th')];
    while (cells.length && rightOf(table) > rightOf(document.body)) {
        const widest = Math.max(...cells.map(cell => cell.offsetWidth));
        const column = cells.filter(cell => cell.offsetWidth == widest);
        for (const cell of column) cell.style.overflowWrap = 'anywhere';
        cells = cells.filter(cell => !column.includes(cell));
    }
}
rightOf(document.body); // lays out all, so that its height is known as soon as somebody asks
)";

// The engine has the memory for hundreds of thousands of lines, but not for as many paragraphs.
QString withFewParagraphs(const QString& content) {
    constexpr qsizetype mostParagraphs = 20'000;
    if (content.count("</p>") <= mostParagraphs) return content;
    static const QRegularExpression border("</p>\\s*<p(\\s[^>]*)?>");
    return "<style>p {white-space: pre-line}</style>" + QString(content).replace(border, "\n\n");
}
}

QString HTMLBody::pageOf(const QString& content) const {
    const QString font = QUrl::fromLocalFile(Bundle::path() + '/' + fontFile).toString(QUrl::FullyEncoded);
    const QString local = localFont.isEmpty() ? "" : "local('" + localFont + "'), ";
    const auto scriptElement = [](const QString& source) {
        return "<script type='text/javascript'>" + source + "</script>";
    };
    // Without its type a page gives a picture that is missing the whole height of the view.
    return "<!DOCTYPE html><style type='text/css'>@font-face {font-family: MyFont;src: " + local + "url('" +
           font + "')}" + "p {font-family: MyFont}" + fittingStyle + "</style>" + withFewParagraphs(content) +
           scriptElement(script) + scriptElement(fittingScript) +
           "<meta name='viewport' content='width=device-width, initial-scale=1.0, maximum-scale=1.0, "
           "minimum-scale=1.0, user-scalable=no'>";
}

std::optional<double> HTMLBody::heightIn(UIWebView& view) {
    const QString answer =
        view.stringByEvaluatingJavaScript("document.documentElement.getBoundingClientRect().height");
    if (answer.isEmpty()) return {};
    const double height = answer.toDouble();
    return height > 0 ? std::ceil(height) : view.sizeThatFits({}).height();
}

QString HTMLBody::scriptStyling(const QString& selector, const QString& fontSize, const QString& color) {
    return QString("for (const part of document.querySelectorAll('%1'))"
                   "    Object.assign(part.style, {fontFamily: 'MyFont', fontSize: '%2', color: '%3'});"
                   "document.body.style.margin = '0px 10px 0px 12px';")
        .arg(selector, fontSize, color);
}
