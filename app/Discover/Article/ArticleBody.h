#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/ui/web/UIWebView.h"

class BodyPictures;

// The HTML of an article in a web view that stands in a list at its full height. It opens the pictures.
class ArticleBody : public Object, public UIWebViewDelegate {
    Q_OBJECT
public:
    ArticleBody(const Ref<UIWebView>& webView, UIScrollView* list);
    ~ArticleBody() override;

    // Ends when the text is there. One that gives way to the next is cancelled.
    AsyncTask<> show(const QString& content, const QString& address, bool isGuide);
    Q_SIGNAL void measured(double height); // also later, when pictures have come

private:
    void showText();
    void measure();
    bool webViewShouldStartLoad(UIWebView*, const HTTPRequest& request,
                                UIWebViewNavigationType type) override;
    void webViewDidStartLoad(UIWebView*) override;
    void webViewDidFailLoad(UIWebView*, const Error& error) override;

    const Ref<UIWebView> webView;
    const Ref<BodyPictures> pictures;
    AsyncTask<> loading = AsyncTask<>::cancelled();
    bool hasText = false;
};
