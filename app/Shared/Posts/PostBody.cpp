/*
 * Waits for a post's HTML and gives the header its height. The wait begins from outside or when
 * the web view starts to load, and shows on the page as a loading task. It ends when a layout
 * yields a height, or when the load fails. Sharing reads the same web view, but takes no part in
 * the waiting.
 */
#include "app/Shared/Posts/PostBody.h"

#include "app/Services/WebPages/Body/BodyLinks.h"
#include "app/Services/WebPages/Body/HTMLBody.h"
#include "app/Services/WebPages/WebDocument.h"
#include "app/Shared/Comments/CommentPageController.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Log.h"

PostBody::PostBody(CommentPageController* page, PostDetailHeaderView* header) : page(page), header(header) {
    // A header without a web view has nothing to wait for; pictures then stays null.
    if (!header->contentWebView) return;
    header->contentWebView->setDelegate(this);
    connect(header->contentWebView.get(), &UIWebView::laidOut, this, &PostBody::measure);
    pictures = make<BodyPictures>(header->contentWebView.get(), page->tableView.get());
}

// The page may still be showing this task, which nothing else could end once this object is gone.
PostBody::~PostBody() { loading.cancel(); }

bool PostBody::webViewShouldStartLoad(UIWebView* webView, const HTTPRequest& request,
                                      UIWebViewNavigationType type) {
    return staysInBody(*webView, request, type);
}

// Without that room the comments would jump when the body comes, and be tapped in its stead.
void PostBody::endWaiting() {
    // The reserved room must be gone before the header is measured, or it would be counted on top
    // of the body.
    header->roomForBody->setConstant(0);
    page->calculateHeaderViewHeight(header.get());
    loading.complete();
}

void PostBody::webViewDidStartLoad(UIWebView*) { beginWaiting(); }

void PostBody::beginWaiting() {
    // Both the owner and the web view's start call this, and the second call joins the wait that
    // is running. The cancelled task that loading starts with counts as completed, so the first
    // call gets through.
    if (!header->contentWebView || !loading.isCompleted()) return;
    loading = AsyncTask<>();
    page->showLoading(loading);
}

// The text doesn't wait for its pictures, which may take minutes, or never come.
void PostBody::measure() {
    const std::optional<double> height = HTMLBody::heightIn(*header->contentWebView);
    // No height yet: the wait goes on until a later layout or a failure.
    if (!height) return;
    header->webViewHeightConstraint->setConstant(*height);
    endWaiting();
}

void PostBody::webViewDidFinishLoad(UIWebView* webView) {
    webView->evaluateJavaScript("document.documentElement.style.webkitUserSelect='none';");
}

void PostBody::webViewDidFailLoad(UIWebView* webView, const Error& error) {
    if (webView->isLoading()) return; // it has given way to another load
    // Must be read before endWaiting completes the task, after which it would hold for any
    // timeout. If the text has already been measured, a timeout means only that pictures are
    // lacking, and the user isn't told.
    const bool onlyLacksPictures = loading.isCompleted() && error.code == URLError::TimedOut;
    endWaiting();
    if (error.code == URLError::Cancelled || onlyLacksPictures) return;
    LogDebug("网页webView加载失败--> %1", error.message);
    if (page->view()->window()) ZQHUD::alertWithMessage("正文加载失败：" + error.message, page->view());
}

void PostBody::share() {
    page->view()->endEditing();
    const Ref<BarPostListModel> post = header->detailModel();
    // The header has no model until its post has come, so there is nothing to share yet.
    if (!post) return;
    const auto info = make<ShareInfo>();
    info->moduleType = ContentKind::Post;
    info->title = post->title;
    if (UIWebView* text = header->contentWebView.get()) { // a vote has none
        info->summary = text->stringByEvaluatingJavaScript("document.body.innerText");
        info->imageURL = WebDocument(*text).getImgs().value(0);
    }
    info->image = UIImage::imageNamed("AppIcon60x60");
    info->barName = post->barName;
    info->routeInfo->digestID = QString::number(post->mediaDigestId);
    info->routeInfo->barID = post->barId;
    // False for the types 1 to 3 and true for others, such as 0 or 4.
    info->routeInfo->isCreatByShare = post->type < 1 || post->type > 3;
    SharePopupController::shareController().shareWithInfo(info, page);
}

#include "moc_PostBody.cpp"
