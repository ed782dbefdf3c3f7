/*
 * Carries calls from a page's scripts to handlers registered here by name, and their answers back.
 * A script put into the page posts a call as JSON text; receive() checks the origin, picks the
 * handler and hands it a function for the answer. That answer returns as a call of a page
 * function, which finds the waiting caller by the call's number.
 */
#include "platform/ui/web/JavaScriptBridge.h"

#include "platform/core/Log.h"
#include "platform/ui/web/UIWebView.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QRegularExpression>

namespace {

// Calls are numbered from a random start, so that a late answer finds no caller in the next document.
const QString bridgeScript = R"((function () {
    const waiting = new Map();
    let calls = Math.floor(Math.random() * 1e12);
    function callHandler(name, data, respond) {
        if (typeof data == 'function') [data, respond] = [null, data];
        if (respond) waiting.set(++calls, respond);
        postToApplication(JSON.stringify({name, data, call: respond ? calls : 0}));
    }
    function answer(call, value) {
        const respond = waiting.get(call);
        if (waiting.delete(call)) respond(value);
    }
    window.JavaScriptBridge = {callHandler, answer, send: (data, respond) => callHandler(null, data, respond)};
})();)";

void acknowledgeMessage(const QVariant& message, const JavaScriptBridge::Respond& respond) {
    LogInfo("Received message from javascript: %1", JavaScriptBridge::literal(message));
    respond("Right back atcha");
}

}

JavaScriptBridge::JavaScriptBridge(UIWebView* webView, Trust trusts, const Handler& defaultHandler)
    : webView(webView), trusts(trusts), defaultHandler(defaultHandler ? defaultHandler : acknowledgeMessage) {
    webView->addUserScript(bridgeScript);
    connect(webView, &UIWebView::messagePosted, this, &JavaScriptBridge::receive);
}

void JavaScriptBridge::registerHandler(const QString& name, const Handler& handler) {
    handlers.insert(name, handler);
}

void JavaScriptBridge::registerHandler(const QString& name, const QObject* owner,
                                       const std::function<void(const QVariantMap&)>& handler) {
    // The entry stays after its owner has gone: a call then finds it and does nothing, and does
    // not reach the default handler.
    registerHandler(name, [owner = QPointer(owner), handler](const QVariant& data, const Respond&) {
        if (owner) handler(data.toMap());
    });
}

void JavaScriptBridge::registerTapHandler(const QString& name, const QObject* owner,
                                          const std::function<void(const QVariantMap&)>& handler) {
    registerHandler(name, owner, [this, handler](const QVariantMap& data) {
        if (webView && webView->takeTap()) handler(data);
    });
}

void JavaScriptBridge::callFunction(const QString& name, const QVariantList& arguments) {
    // \z, unlike $, does not let a line break follow. "JavaScriptBridge.answer" passes, "alert(1)"
    // does not.
    static const QRegularExpression plainName(R"(\A[A-Za-z_$][\w$]*(\.[A-Za-z_$][\w$]*)*\z)");
    if (!webView || !plainName.match(name).hasMatch()) return;
    webView->evaluateJavaScript(name + '(' + literal(arguments).mid(1).chopped(1) + ");");
}

QString JavaScriptBridge::literal(const QVariant& value) {
    // QJsonDocument takes an array or an object, not a bare value, so the value is wrapped: 7
    // becomes [7], and the outer brackets are cut off. callFunction() cuts once more, which turns
    // the list [5,"a"] into the arguments 5,"a".
    const QJsonDocument list(QJsonArray{QJsonValue::fromVariant(value)});
    return QString::fromUtf8(list.toJson(QJsonDocument::Compact)).mid(1).chopped(1);
}

// Text that is no JSON object gives an empty map. It goes to the default handler, unless one is
// registered under the empty name, with no data and with call 0, for which respond does nothing.
void JavaScriptBridge::receive(const QString& text, const QUrl& origin) {
    if (!trusts(origin)) return;
    const QVariantMap message = QJsonDocument::fromJson(text.toUtf8()).toVariant().toMap();
    const Respond respond = [self = QPointer(this),
                             call = message["call"].toLongLong()](const QVariant& answer) {
        if (self && call != 0) self->callFunction("JavaScriptBridge.answer", {call, answer});
    };
    // value() returns a copy, so a handler may replace its own entry while it runs.
    handlers.value(message["name"].toString(), defaultHandler)(message["data"], respond);
}

#include "moc_JavaScriptBridge.cpp"
