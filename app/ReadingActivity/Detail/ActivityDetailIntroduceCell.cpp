/*
 * Shows an activity's HTML in a web view and tells the table how high the row must be. setModel
 * turns the post into a page and loads it; each layout of the web view then leads to a
 * measurement, which goes out as an event. Navigation is decided by staysInBody, and pictures are
 * handled once openPicturesIn has been called.
 */
#include "app/ReadingActivity/Detail/ActivityDetailIntroduceCell.h"

#include "app/Services/WebPages/Body/BodyLinks.h"
#include "app/Services/WebPages/Body/HTMLBody.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Network/ZQNetworkParam.h"
#include "platform/core/Bundle.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ActivityDetailIntroduceCell)

void ActivityDetailIntroduceCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    // Added once, before the first page, as a user script runs in each page loaded later. It turns
    // off text selection as soon as the document is there to be styled.
    webView->addUserScript("addEventListener('DOMContentLoaded', "
                           "() => document.documentElement.style.webkitUserSelect = 'none');");
    webView->setDelegate(this);
    webView->takeNoDrawings();
    connect(webView.get(), &UIWebView::laidOut, this, &ActivityDetailIntroduceCell::reportHeight);
}

void ActivityDetailIntroduceCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto post = refIn<BarPostListModel>(model);
    if (!post || isTemplateLayoutCell) return;
    const QString page = changeFontWithHtmlString(*post);
    // The exchange stores the new page and hands back the old one, so the comparison and the
    // update are one step.
    if (std::exchange(shownPage, page) == page) return; // it would flicker whenever it comes into sight
    QUrl base = QUrl::fromLocalFile(Bundle::path());    // which gives the page no files
    // The query becomes part of the page's address, where its scripts can read the device type.
    base.setQuery("deviceType=" + ZQNetworkParam::commonParameters().value("deviceType").toString());
    webView->loadHTMLString(page, base);
}

QString ActivityDetailIntroduceCell::changeFontWithHtmlString(const BarPostListModel& post) {
    QString content = "<div id=\"webview_content_wrapper\">" + post.content + "</div>";
    // In shared books and sales each picture starts on a new line: "a<img" becomes "a<br/><img".
    // Other posts keep their pictures in the text.
    if (post.type == BarPostListModel::SharedBook || post.type == BarPostListModel::SharedSale)
        content.replace("<img", "<br/><img");
    HTMLBody body;
    body.script = HTMLBody::scriptStyling("p", "0.8em", "#333333");
    return body.pageOf(content);
}

void ActivityDetailIntroduceCell::reportHeight() {
    constexpr double roomAround = 55;
    // An unknown height counts as 0 and sends no event, so the row keeps its height. A body of 300
    // asks for a row of 355.
    const double height = HTMLBody::heightIn(*webView).value_or(0);
    if (height > 0) notifyEvent(HeightKnown, height + roomAround);
}

bool ActivityDetailIntroduceCell::webViewShouldStartLoad(UIWebView*, const HTTPRequest& request,
                                                         UIWebViewNavigationType type) {
    return staysInBody(*webView, request, type);
}

void ActivityDetailIntroduceCell::openPicturesIn(UIScrollView* list) {
    // Made once per cell: a later call with another list changes nothing.
    if (!pictures) pictures = make<BodyPictures>(webView.get(), list);
}

#include "moc_ActivityDetailIntroduceCell.cpp"
