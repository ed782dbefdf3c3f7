#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/web/JavaScriptBridge.h"
#include "platform/ui/web/UIWebView.h"

// The seller's page that invites the user to recommend the application:
// sb://Web/ZQShareToFriendViewController. It knows a guest by the token in its address; an account's token
// never goes there.
class ZQShareToFriendViewController : public ZQViewController, public UIWebViewDelegate {
    Q_OBJECT
    FIELD(Ref<UIWebView>, webView)
public:
    ~ZQShareToFriendViewController() override;

    void buildData() override;
    void loadData(const QVariant&) override;
    void webViewDidFinishLoad(UIWebView*) override { setError({}); }
    void webViewDidFailLoad(UIWebView*, const Error& failure) override;

private:
    void registJavascriptHandler();
    void recommendToFriends(const QVariantMap& data);

    Ref<JavaScriptBridge> javascriptBridge;
};
