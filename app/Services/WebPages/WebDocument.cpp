/*
 * Reads and changes the document of a web view through scripts. nodesOfTag() writes the list of
 * elements, on which textOfEach() evaluates an expression and changeEach() runs a statement. Both
 * call the current element node, the name that the script pieces passed to them must use.
 */
#include "app/Services/WebPages/WebDocument.h"

#include "app/Services/WebPages/Scripting/UIColorChange.h"
#include "platform/ui/web/JavaScriptBridge.h"
#include "platform/ui/web/UIWebView.h"

#include <QJsonDocument>

namespace {
QString nodesOfTag(const QString& tag) {
    // Spreading makes a real array, as the collection itself has no map or forEach.
    return "[...document.getElementsByTagName(" + JavaScriptBridge::literal(tag) + ")]";
}
}

int WebDocument::nodeCountOfTag(const QString& tag) const {
    return view.stringByEvaluatingJavaScript(nodesOfTag(tag) + ".length").toInt();
}

QString WebDocument::getCurrentURL() const {
    return view.stringByEvaluatingJavaScript("document.location.href");
}
QString WebDocument::getTitle() const { return view.stringByEvaluatingJavaScript("document.title"); }
QStringList WebDocument::getImgs() const { return textOfEach("img", "node.src"); }
QStringList WebDocument::getOnClicks() const { return textOfEach("a", "node.getAttribute('onclick')"); }

void WebDocument::addClickEventOnImg() {
    // An address that starts with https: leads to one with the scheme imghttps, which tells such a
    // click from an ordinary link.
    changeEach("img", "node.onclick = function() { document.location.href = 'img' + this.src; }");
}

void WebDocument::setImgWidth(int width) {
    // The style is set too, because a style rule would override the attribute alone.
    changeEach("img", QString("node.width = '%1'; node.style.width = '%1px'").arg(width));
}

void WebDocument::setImgHeight(int height) {
    changeEach("img", QString("node.height = '%1'; node.style.height = '%1px'").arg(height));
}

void WebDocument::setFontColor(const QColor& color, const QString& tag) {
    changeEach(tag, "node.style.color = '" + UIColor::webColorString(color) + "'");
}

void WebDocument::setFontSize(int size, const QString& tag) {
    changeEach(tag, QString("node.style.fontSize = '%1px'").arg(size));
}

// One script for all elements: each is a journey to the web host and back.
QStringList WebDocument::textOfEach(const QString& tag, const QString& expression) const {
    // An absent value becomes an empty string, so the list keeps one entry per element and its
    // indexes match the document's. JSON keeps texts with commas or line breaks whole.
    const QString script = "JSON.stringify(" + nodesOfTag(tag) + ".map(node => " + expression + " || ''))";
    // An empty answer isn't valid JSON and ends up as an empty list.
    return QJsonDocument::fromJson(view.stringByEvaluatingJavaScript(script).toUtf8())
        .toVariant()
        .toStringList();
}

void WebDocument::changeEach(const QString& tag, const QString& statement) {
    view.evaluateJavaScript(nodesOfTag(tag) + ".forEach(node => { " + statement + "; })");
}
