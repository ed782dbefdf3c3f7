#pragma once

#include "app/Services/WebPages/Body/BodyPictures.h"
#include "app/Shared/Posts/PostDetailHeaderView.h"
#include "platform/core/AsyncTask.h"

class CommentPageController;

// The HTML of a post in its header: gives the header the body's height, opens its pictures and links,
// and shares the post with the body's text and first picture.
class PostBody : public Object, public UIWebViewDelegate {
    Q_OBJECT
public:
    PostBody(CommentPageController* page, PostDetailHeaderView* header);
    ~PostBody() override;

    void beginWaiting(); // for the text of a post that the header has got
    void share();

private:
    void endWaiting();
    void measure();
    bool webViewShouldStartLoad(UIWebView* webView, const HTTPRequest& request,
                                UIWebViewNavigationType type) override;
    void webViewDidStartLoad(UIWebView*) override;
    void webViewDidFinishLoad(UIWebView* webView) override;
    void webViewDidFailLoad(UIWebView*, const Error& error) override;

    CommentPageController* page;
    Ref<PostDetailHeaderView> header;
    Ref<BodyPictures> pictures;
    AsyncTask<> loading = AsyncTask<>::cancelled();
};
