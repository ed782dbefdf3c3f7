/*
 * Shows web pages by exchanging messages with a page object and reports their loading to a
 * delegate. Loads go through load(), which asks the delegate in a later turn, opens a page if
 * needed and then sends the message; receive() takes what comes back. The load number ties the two
 * together: raising it makes queued turns and messages of earlier loads void. The flag for
 * loading, the activity and the one time limit change together in beginLoading(), finishLoading()
 * and failLoading().
 */
#include "platform/ui/web/UIWebView.h"

#include "platform/core/Classes.h"
#include "platform/core/Queue.h"
#include "platform/ui/web/StripOfPage.h"
#include "platform/ui/web/WebContentView.h"
#include "platform/ui/web/WebPage.h"

#include <QScopedValueRollback>
#include <QUuid>

REGISTER_CLASS(UIWebView)

namespace {

constexpr double longestLoad = 60, longestDrawing = 30; // seconds

bool isOnServer(const QUrl& address) { return address.scheme() == "http" || address.scheme() == "https"; }

// A base that is not on a server is replaced by the bundle's root, and just its query is kept: a
// file address ending in page.html?id=7 becomes the root with ?id=7. path() is decoded, so a "?"
// that was escaped in it is found too.
QUrl baseForPage(const QUrl& base) {
    if (base.isEmpty() || isOnServer(base)) return base;
    // A path with "?" that was made a file address as a whole keeps its query in the path.
    const QString query = base.hasQuery() ? base.query() : base.path().section('?', 1);
    return QUrl(WebScheme::bundle + "://bundle/" + (query.isEmpty() ? QString() : '?' + query));
}

HTTPRequest requestOf(const QUrl& address) {
    HTTPRequest request;
    request.url = address;
    return request;
}

UIWebViewNavigationType navigationTypeOf(int engineType) {
    using enum UIWebViewNavigationType;
    // The engine's number is the index in this list; one outside it counts as Other.
    return QList{LinkClicked, Other, FormSubmitted, BackForward, Reload}.value(engineType, Other);
}

}

UIWebView::UIWebView(const QRectF& frame) : UIView(frame), content(make<WebContentView>()) {
    addSubview(content);
    const auto fill = [this] { content->setFrame(bounds()); };
    connect(this, &UIView::geometryChanged, this, fill);
    fill();
}

UIWebView::~UIWebView() { content->showPage(nullptr); }

void UIWebView::didMoveToSuperview() { content->watchSurroundings(); }

UIScrollView* UIWebView::scrollView() const { return content.get(); }

void UIWebView::loadRequest(const HTTPRequest& request) { fetch(request, UIWebViewNavigationType::Other); }

void UIWebView::fetch(const HTTPRequest& request, UIWebViewNavigationType type) {
    // The address is checked in the queued turn, so a bad one is reported after the delegate has
    // allowed the load, not from within the caller's call.
    load(request, type, [this, request] {
        if (!isOnServer(request.url) && request.url != QUrl("about:blank"))
            return failLoading(URLError::BadAddress);
        text.reset();
        QVariantMap headers;
        for (auto header = request.headers.begin(); header != request.headers.end(); ++header)
            headers.insert(header.key(), *header);
        page->tell(WebMessage::LoadRequest, {loadNumber, request.url.toString(QUrl::FullyEncoded),
                                             QString(request.method), headers, request.body});
    });
}

void UIWebView::loadHTMLString(const QString& html, const QUrl& baseURL) {
    const HTTPRequest request = requestOf(baseURL.isEmpty() ? QUrl("about:blank") : baseURL);
    load(request, UIWebViewNavigationType::Other, [this, html, baseURL] {
        // Kept for reload() and for a restart after a crash, with the base as given, not as the
        // page gets it.
        text = {html, baseURL};
        page->tell(WebMessage::LoadText,
                   {loadNumber, html, baseForPage(baseURL).toString(QUrl::FullyEncoded)});
    });
}

// Text with a base on a server is not set again; its base is fetched instead. A page that still
// responds reloads itself and keeps its history, while one that hangs is fetched anew, for which
// load() opens another page.
void UIWebView::reload() {
    if (text && !isOnServer(text->base)) return loadHTMLString(text->html, text->base);
    if (text) return fetch(requestOf(text->base), UIWebViewNavigationType::Reload);
    if (request_.url.isEmpty()) return;
    if (page && page->isResponding()) return go(0);
    fetch(request_, UIWebViewNavigationType::Reload);
}

void UIWebView::goBack() {
    if (hasBack) go(-1);
}

void UIWebView::goForward() {
    if (hasForward) go(1);
}

void UIWebView::go(int steps) {
    const auto type = steps == 0 ? UIWebViewNavigationType::Reload : UIWebViewNavigationType::BackForward;
    load(request_, type, [this, steps] {
        text.reset();
        page->tell(WebMessage::Go, {loadNumber, steps});
    });
}

void UIWebView::load(const HTTPRequest& request, UIWebViewNavigationType type,
                     const std::function<void()>& send) {
    // This must come before beginLoading(), as it would otherwise cancel the new load. It may
    // clear comesBack, which is therefore set afterwards.
    stopLoading();
    beginLoading();
    comesBack = true;
    mainQueue(this, [this, request, type, send, number = ++loadNumber] {
        // Another load or a stop may have come before this turn. If the first load has number 1, a
        // second in the same turn raises it to 2 by cancelling and takes 3, so the first ends
        // here.
        if (number != loadNumber) return;
        const bool isAllowed = mayLoad(request, type);
        // The delegate may itself have started or stopped a load while it was asked.
        if (number != loadNumber) return;
        // A refusal ends the load quietly: the delegate gets no failure for its own decision.
        if (!isAllowed) {
            loading = false;
            timeLimit.cancel();
            return activity.reset();
        }
        if (!page || !page->isResponding()) openPage(); // a page in an endless script never leaves it
        send();
    });
}

void UIWebView::stopLoading() {
    if (!loading) return;
    // Raised first, so that what the page still reports of the stopped load no longer matches in
    // followLoad().
    ++loadNumber;
    if (page) page->tell(WebMessage::Stop, {loadNumber});
    failLoading(URLError::Cancelled);
}

void UIWebView::openPage() {
    page = std::make_shared<WebPage>(std::bind_front(&UIWebView::receive, this));
    hasBack = hasForward = false;
    if (!takesDrawings) page->tell(WebMessage::TakeNoDrawings);
    // The scripts go to the page before load() sends it the document.
    for (const QString& source : userScripts)
        page->tell(WebMessage::AddScript, {source});
    content->showPage(page);
}

void UIWebView::receive(const WebMessage& message) {
    switch (message.kind) {
    case WebMessage::Started:
    case WebMessage::Progress:
    case WebMessage::Finished:
    case WebMessage::Drawn:
    case WebMessage::Failed:
        return followLoad(message);
    case WebMessage::MayNavigate:
        return answerNavigation(message);
    case WebMessage::LaidOut:
    case WebMessage::Answer: // a late one: whoever has asked in vain for the page's height may ask again
        return emit laidOut();
    case WebMessage::Posted:
        return emit messagePosted(message.text(0), message.text(1));
    case WebMessage::Crashed:
        return pageCrashed();
    case WebMessage::Moved:
        request_ = requestOf(message.text(0));
        hasBack = message.flag(1);
        hasForward = message.flag(2);
        return;
    default:
        return content->receive(message);
    }
}

// Started begins the loading state again, with a new time limit, even after an earlier finish.
// Once loading has ended, a late Finished or Failed is dropped, so the delegate does not hear of
// it twice; Drawn counts only from then on and ends the activity.
void UIWebView::followLoad(const WebMessage& message) {
    if (message.number(0) != loadNumber) return;
    if (message.kind == WebMessage::Started) {
        beginLoading();
        if (delegate_) delegate_->webViewDidStartLoad(this);
    } else if (!loading) {
        if (message.kind == WebMessage::Drawn) activity.reset();
    } else if (message.kind == WebMessage::Progress) {
        emit progressChanged(message.real(1));
    } else if (message.kind == WebMessage::Finished) {
        finishLoading();
    } else if (message.kind == WebMessage::Failed) {
        failLoading(message.number(1));
    }
}

void UIWebView::answerNavigation(const WebMessage& question) {
    // While the delegate decides, the page waits for the verdict, so
    // stringByEvaluatingJavaScript() answers with nothing instead of asking it.
    const QScopedValueRollback judging(isJudging, true);
    // The verdict must go to the page that asked, even if the member changes meanwhile.
    const std::shared_ptr<WebPage> asker = page;
    const bool isAllowed = mayLoad(requestOf(question.text(1)), navigationTypeOf(question.number(2)));
    // The page leaves the document that was set from text, so a reload must not bring that text
    // back.
    if (isAllowed) text.reset();
    asker->tell(WebMessage::Verdict, {question.number(0), isAllowed});
}

bool UIWebView::mayLoad(const HTTPRequest& request, UIWebViewNavigationType type) {
    return !delegate_ || delegate_->webViewShouldStartLoad(this, request, type);
}

void UIWebView::beginLoading() {
    loading = true;
    content->setHasDocument(false);
    activity.emplace();
    timeLimit.cancel();
    timeLimit = mainQueueAfter(longestLoad, this, [this] {
        // "interactive" means that the document is parsed and only things such as pictures are
        // outstanding, which counts as finished. Another answer, or none, is a timeout.
        if (!loading) return;
        // This also finds a page that hangs, so that the next load replaces it.
        const bool onlyLacksPictures = stringByEvaluatingJavaScript("document.readyState") == "interactive";
        onlyLacksPictures ? finishLoading() : failLoading(URLError::TimedOut);
    });
}

void UIWebView::finishLoading() {
    loading = false;
    content->setHasDocument(true);
    timeLimit.cancel();
    // The activity lasts until the page reports that it is drawn, or at most this long. The same
    // timer served the load, so it is cancelled first.
    timeLimit = mainQueueAfter(longestDrawing, this, [this] {
        if (!loading) activity.reset();
    });
    emit progressChanged(1);
    if (delegate_) delegate_->webViewDidFinishLoad(this);
}

void UIWebView::failLoading(int code) {
    // The state is settled before the delegate is told, as it may start another load at once. With
    // comesBack cleared, a crash after a failure does not load the page again.
    loading = comesBack = false;
    activity.reset();
    timeLimit.cancel();
    if (delegate_) delegate_->webViewDidFailLoad(this, URLError::make(code));
}

// A crash during a load, or a second one after a restart, is reported as a failure; otherwise the
// last document is loaded once more.
void UIWebView::pageCrashed() {
    page.reset();
    content->showPage(nullptr);
    hasBack = hasForward = false;
    ++loadNumber;
    if (loading || !comesBack) return failLoading(URLError::ConnectionLost);
    text ? loadHTMLString(text->html, text->base) : fetch(request_, UIWebViewNavigationType::Reload);
    // This must follow the call above, because load() sets it to true.
    comesBack = false; // it may be this page that ends the engine
}

QString UIWebView::stringByEvaluatingJavaScript(const QString& script) {
    // The local pointer keeps the page alive during the wait, even if a crash resets the member.
    const std::shared_ptr<WebPage> asked = isJudging ? nullptr : page;
    return asked ? asked->ask(WebMessage::Evaluate, {script}, scriptPatience).toString() : QString();
}

void UIWebView::evaluateJavaScript(const QString& script) {
    if (page) page->tell(WebMessage::Evaluate, {0, script});
}

void UIWebView::addUserScript(const QString& source) {
    // Kept as well, because openPage() gives the scripts to any page opened later.
    userScripts << source;
    if (page) page->tell(WebMessage::AddScript, {source});
}

bool UIWebView::takeTap() { return content->takeTap(); }

QString UIWebView::offerPicture(const QByteArray& data) {
    const QString name = QUuid::createUuid().toString(QUuid::Id128);
    // The picture goes to the page open now; one opened later does not get it.
    if (page) page->tell(WebMessage::OfferPicture, {name, data});
    return WebScheme::local + ':' + name;
}

QPointF UIWebView::pointInViewport(const QPointF& point) const {
    // With an offset of 300 and a viewport origin of 280, a point at 50 is at 70 in the viewport.
    return point + content->contentOffset() - content->viewportOrigin();
}

QList<QRectF> UIWebView::tapPlaces() {
    // Gives "x y width height" for a place, with commas between places. Hidden elements stay in
    // the list as empty rectangles, so that an index here is the number that showTapPlaceBeside()
    // takes.
    static const QString script = "Array.from(" + tapElements +
                                  ", e => { const r = e.getBoundingClientRect(); return [r.x, r.y, r.width, "
                                  "r.height].join(' '); }).join()";
    QList<QRectF> places;
    for (const QString& text : stringByEvaluatingJavaScript(script).split(',', Qt::SkipEmptyParts)) {
        const QStringList numbers = text.split(' ');
        const QRectF place(numbers.value(0).toDouble(), numbers.value(1).toDouble(),
                           numbers.value(2).toDouble(), numbers.value(3).toDouble());
        places << place.translated(content->viewportOrigin());
    }
    return places;
}

QImage UIWebView::pictureOfRect(const QRectF& rect) {
    // Tall pictures get more time: a height of 2500 gets 2.5 times the patience, one below 1000
    // the plain amount.
    return content->capture(rect, scriptPatience * std::max(1.0, rect.height() / 1000));
}

QSizeF UIWebView::sizeThatFits(const QSizeF&) const {
    const QString script = "[document.scrollingElement.scrollWidth, document.scrollingElement.scrollHeight]";
    const QStringList measures =
        const_cast<UIWebView*>(this)->stringByEvaluatingJavaScript(script).split(',');
    // Missing measures count as 0, so without an answer the present size is returned; it is never
    // less than that.
    return size().expandedTo({measures.value(0).toDouble(), measures.value(1).toDouble()});
}

#include "moc_UIWebView.cpp"
