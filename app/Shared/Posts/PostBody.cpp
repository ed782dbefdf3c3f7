#include "app/Shared/Posts/PostBody.h"

#include "app/Links/WebPage.h"
#include "app/Services/WebPages/WebDocument.h"
#include "app/Shared/Comments/CommentPageController.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "platform/core/Log.h"

PostBody::PostBody(CommentPageController* page, PostDetailHeaderView* header) : page(page), header(header) {
    if (!header->contentWebView) return;
    header->contentWebView->setDelegate(this);
    pictures = make<BodyPictures>(header->contentWebView.get(), page->tableView.get());
}

PostBody::~PostBody() { loading.cancel(); }

// Under the author's name stands only what the author wrote: a link leads to a page of its own.
bool PostBody::webViewShouldStartLoad(UIWebView*, const HTTPRequest& request, UIWebViewNavigationType type) {
    if (type != UIWebViewNavigationType::LinkClicked || !request.url.scheme().startsWith("http")) return true;
    mainQueue(this, [this, address = request.url.toString(QUrl::FullyEncoded)] {
        const QString words = "document.activeElement.closest('a')?.textContent ?? ''";
        openWebPage(
            {.title = header->contentWebView->stringByEvaluatingJavaScript(words), .address = address});
    });
    return false;
}

void PostBody::webViewDidStartLoad(UIWebView*) {
    if (loading.isCompleted()) loading = showLoadingWhile(page, AsyncTask<>());
}

void PostBody::webViewDidFinishLoad(UIWebView* webView) {
    webView->evaluateJavaScript("document.documentElement.style.webkitUserSelect='none';");
    firstImageURL = WebDocument(*webView).getImgs().value(0);
    webContentText = webView->stringByEvaluatingJavaScript("document.body.innerText");
    const double height = webView->stringByEvaluatingJavaScript("document.body.scrollHeight").toDouble();
    header->webViewHeightConstraint->setConstant(std::max(height, webView->sizeThatFits({}).height()));
    page->calculateHeaderViewHeight(header.get());
    loading.complete();
}

void PostBody::webViewDidFailLoad(UIWebView* webView, const Error& error) {
    if (error.code != URLError::Cancelled) LogDebug("网页webView加载失败--> %1", error.message);
    if (!webView->isLoading()) loading.complete(); // else it has given way to another load
}

void PostBody::share() {
    page->view()->endEditing();
    const Ref<BarPostListModel> post = header->detailModel();
    if (!post) return;
    const auto info = make<ShareInfo>();
    info->moduleType = ContentKind::Post;
    info->title = post->title;
    info->summary = webContentText;
    info->imageURL = firstImageURL;
    info->image = UIImage::imageNamed("AppIcon60x60");
    info->barName = post->barName;
    info->routeInfo->digestID = QString::number(post->mediaDigestId);
    info->routeInfo->barID = post->barId;
    info->routeInfo->isCreatByShare = post->type < 1 || post->type > 3;
    SharePopupController::shareController().shareWithInfo(info, page);
}

#include "moc_PostBody.cpp"
