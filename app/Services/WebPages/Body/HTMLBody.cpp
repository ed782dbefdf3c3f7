#include "app/Services/WebPages/Body/HTMLBody.h"

#include "platform/core/Bundle.h"
#include "platform/ui/web/UIWebView.h"

#include <QUrl>

QString HTMLBody::pageOf(const QString& content) const {
    const QString font = QUrl::fromLocalFile(Bundle::path() + '/' + fontFile).toString(QUrl::FullyEncoded);
    const QString local = localFont.isEmpty() ? "" : "local('" + localFont + "'), ";
    const auto scriptElement = [](const QString& source) {
        return "<script type='text/javascript'>" + source + "</script>";
    };
    // Without its type a page gives a picture that is missing the whole height of the view.
    return "<!DOCTYPE html><style type='text/css'>@font-face {font-family: MyFont;src: " + local + "url('" +
           font + "')}" + "p {font-family: MyFont; " + paragraphStyle + "}" +
           "body > p:first-child, body > :first-child > p:first-child {margin-top: 0}"
           "img {max-width: 100%;  clear: both; display: block; margin:5px auto 5px; }</style>" +
           content + scriptElement(script) +
           scriptElement("for (const image of document.images) {"
                         "  image.removeAttribute('width');"
                         "  image.alt ||= '';" // else a missing one shows a torn sheet
                         "}") +
           "<meta name='viewport' content='width=device-width, initial-scale=1.0, maximum-scale=1.0, "
           "minimum-scale=1.0, user-scalable=no'>";
}

double HTMLBody::heightIn(UIWebView& view) {
    const double height =
        view.stringByEvaluatingJavaScript("document.documentElement.getBoundingClientRect().height")
            .toDouble();
    return height > 0 ? std::ceil(height) : view.sizeThatFits({}).height();
}

QString HTMLBody::scriptStyling(const QString& selector, const QString& fontSize, const QString& color) {
    return QString("for (const part of document.querySelectorAll('%1'))"
                   "    Object.assign(part.style, {fontFamily: 'MyFont', fontSize: '%2', color: '%3'});"
                   "document.body.style.margin = '0px 10px 0px 12px';")
        .arg(selector, fontSize, color);
}
