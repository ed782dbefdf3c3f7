#pragma once

#include "platform/core/Object.h"

#include <QHash>
#include <QPointer>
#include <QVariant>

#include <functional>

class UIWebView;

// Lets a web view's pages call the application. It is there before a page's own scripts run:
//     JavaScriptBridge.callHandler('toProduct', {id: '7'}, answer => …);
//     JavaScriptBridge.send('hello', answer => …);
// Only pages that it trusts are heard. The view's delegate stays as it is. Make the bridge no later than in
// the turn that asks for the load.
class JavaScriptBridge : public Object {
    Q_OBJECT
public:
    using Respond = std::function<void(const QVariant& answer)>;
    using Trust = bool (*)(const QUrl& origin);
    using Handler = std::function<void(const QVariant& data, const Respond& respond)>;

    // The default handler gets the messages that name no known handler. Without one they are logged and
    // acknowledged.
    JavaScriptBridge(UIWebView* webView, Trust trusts, const Handler& defaultHandler = {});

    void registerHandler(const QString& name, const Handler& handler); // replaces that of the same name
    // For a handler that takes a data object and answers nothing; it ends with its owner.
    void registerHandler(const QString& name, const QObject* owner,
                         const std::function<void(const QVariantMap& data)>& handler);
    // The same for a page that anybody may have written: only a tap on it is heard.
    void registerTapHandler(const QString& name, const QObject* owner,
                            const std::function<void(const QVariantMap& data)>& handler);

    // Calls a function of the page, without waiting. Nothing happens unless the name is a plain one.
    void callFunction(const QString& name, const QVariantList& arguments = {});

    static QString literal(const QVariant& value); // as it may stand in a script

private:
    void receive(const QString& text, const QUrl& origin);

    QPointer<UIWebView> webView;
    const Trust trusts;
    Handler defaultHandler;
    QHash<QString, Handler> handlers;
};
