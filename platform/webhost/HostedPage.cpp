/*
 * Messages from the application come in through receive, and what happens in the page goes back
 * through tell under the page's id. Loads, sizes and frames are dealt with at once; scripts, input
 * and captures join one queue, which performWaiting empties in order unless a resize or a tap
 * holds it. The load number, awaitsStart and isOwnNavigation are shared state: beginLoad sets them
 * before the engine is told to load, since mayNavigate and loadingChanged read them to tell whose
 * navigation they see. The agent's reports return through passOn.
 */
#include "platform/webhost/HostedPage.h"

#include "platform/webhost/Photographs.h"
#include "platform/webhost/Profile.h"

#include <QJsonDocument>
#include <QMouseEvent>
#include <QUuid>
#include <QWebEngineHistory>
#include <QWebEngineHttpRequest>
#include <QWebEngineLoadingInfo>
#include <QWebEngineNewWindowRequest>
#include <QWebEngineScript>

namespace {

// Escaping turns a byte into three characters at most, so 600,000 bytes become no more than
// 1,800,000.
constexpr int longestText = 600'000; // bytes; escaped they stay below the engine's 2 MB
constexpr int verdictPatience = 5000, resizePatience = 3000, tapPatience = 1000; // milliseconds
constexpr int cancelled = -999, badAddress = -1000, timedOut = -1001, noConnection = -1004;

// Several engine codes fold into one answer: -7 and -118 both become -1001. A code that isn't
// listed counts as noConnection.
int urlErrorOf(int engineCode) {
    switch (engineCode) {
    case -3:
        return cancelled;
    case -7:
    case -118:
        return timedOut;
    case -20:
    case -300:
    case -302:
        return badAddress;
    default:
        return noConnection;
    }
}

QString resultText(const QVariant& result) {
    const double number = result.toDouble();
    // The bound is tested before the cast, because casting a double beyond the range of qint64 is
    // undefined; NaN fails there too. So 3.0 is told as "3" and a large whole number gets no
    // exponent, while 2.5 goes on to toString.
    const bool isWhole =
        result.typeId() == QMetaType::Double && std::abs(number) < 1e15 && number == qint64(number);
    if (isWhole) return QString::number(qint64(number));
    // A list is joined as JavaScript does it: [1, 2] becomes "1,2". A result without a text form,
    // such as undefined, gives an empty string.
    return result.typeId() == QMetaType::QVariantList ? result.toStringList().join(',') : result.toString();
}

}

HostedPage::HostedPage(int id, Profile& profile, WebChannel& channel, int memory)
    : id(id),
      profile(profile),
      channel(channel),
      viewport(memory, id),
      document(new Document(&profile, &viewport.view())) {
    // The view doesn't own a page that is set on it; the destructor deletes the document while the
    // members that its callbacks use still exist.
    viewport.view().setPage(document);
    viewport.drawn = [this](int slot, const QRect& part) {
        tell(WebMessage::Frame, {slot, part.top(), part.width(), part.height()});
    };
    tapUnderWay.setSingleShot(true);
    // When the tap's time is over, a scroll that was held back behind it may go.
    connect(&tapUnderWay, &QTimer::timeout, this, &HostedPage::performWaiting);
    watchDocument();
}

// The engine answers the open scripts while its page ends.
HostedPage::~HostedPage() {
    // With this cleared, a size answer that arrives during the deletion returns early and doesn't
    // start the waiting messages on a dying document.
    isResizing = false;
    document->disconnect(this);
    delete document;
}

void HostedPage::watchDocument() {
    document->mayNavigate = std::bind_front(&HostedPage::mayNavigate, this);
    document->reported = std::bind_front(&HostedPage::passOn, this);
    // The application was told Started before the question, so a refusal has to end that load with
    // Failed.
    document->refused = [this](bool isTooSlow) {
        tell(WebMessage::Failed, {load, isTooSlow ? timedOut : cancelled});
    };
    connect(document, &Document::loadingChanged, this, &HostedPage::loadingChanged);
    connect(document, &Document::urlChanged, this, &HostedPage::tellPlace);
    connect(document, &Document::contentsSizeChanged, this, [this] { document->tellAgent("measure"); });
    connect(document, &Document::renderProcessTerminated, this, [this] { tell(WebMessage::Crashed); });
    connect(document, &Document::loadProgress, this, [this](int percent) {
        // Until the new load has started, progress still belongs to the one before. 100 is left
        // out, since Finished or Failed tells the end.
        if (!awaitsStart && percent < 100) tell(WebMessage::Progress, {load, percent / 100.0});
    });
    connect(document, &Document::newWindowRequested, this, [this](QWebEngineNewWindowRequest& request) {
        const QUrl address = request.requestedUrl();
        if (!request.isUserInitiated() || !address.scheme().startsWith("http")) return;
        // Put off until the engine's signal has returned, because mayNavigate blocks while it
        // waits for the verdict. The address is copied, as the request doesn't live that long.
        QTimer::singleShot(0, this, [this, address] { // a link like any other
            if (!mayNavigate(address, Document::NavigationTypeLinkClicked)) return;
            tell(WebMessage::Started, {load});
            document->whenHarmless(address, [=, this] {
                // The application has already agreed to this address, so the load that follows
                // must not ask it again.
                isOwnNavigation = true;
                document->load(address);
            });
        });
    });
}

void HostedPage::passOn(const QString& origin, const QString& report, const QVariantList& values) {
    static const QHash<QString, WebMessage::Kind> kinds{{"measured", WebMessage::Measured},
                                                        {"laidOut", WebMessage::LaidOut},
                                                        {"scrolled", WebMessage::Scrolled},
                                                        {"editing", WebMessage::Editing}};
    if (report == "posted") tell(WebMessage::Posted, {values.value(0), origin});
    if (kinds.contains(report)) tell(kinds[report], values);
    // The click has reached the document. The timer is restarted with 0 instead of stopped, so
    // that its timeout runs performWaiting and lets a held scroll go.
    if (report == "tapped") tapUnderWay.start(0);
    if (report == "drawn" || report == "caughtUp") {
        const auto kind = report == "drawn" ? WebMessage::Drawn : WebMessage::CaughtUp;
        // The agent's report comes before the picture is there, so the message waits for the
        // viewport's frame. The first value is the number that reportDrawn was given: the load for
        // Drawn, the application's own number for CaughtUp.
        viewport.afterNextFrame(values.value(1).toBool(), [=, this] { tell(kind, {values.value(0)}); });
    }
}

void HostedPage::receive(const WebMessage& message) {
    switch (message.kind) {
    case WebMessage::AddScript:
        return document->addScript(message.text(0), QWebEngineScript::MainWorld);
    case WebMessage::TakeNoDrawings:
        // The guard redirects images with an http address to the local scheme. The document is its
        // parent and ends it.
        return document->setUrlRequestInterceptor(new Photographs::Guard(document));
    case WebMessage::LoadRequest:
        return beginLoad(message.number(0)), loadRequest(message);
    case WebMessage::LoadText:
        return beginLoad(message.number(0)), loadText(message.text(1), message.text(2));
    case WebMessage::Go:
        return beginLoad(message.number(0)), go(message.number(1));
    case WebMessage::Stop:
        return beginLoad(message.number(0)), document->triggerAction(Document::Stop);
    case WebMessage::Resize:
        return resize({message.number(0), message.number(1)});
    case WebMessage::ShowPart:
        return viewport.showPart(message.number(0), message.number(1));
    case WebMessage::FrameTaken:
        return viewport.frameTaken();
    case WebMessage::OfferPicture:
        return void(profile.offer(message.text(0), "image/*", message.bytes(1), this));
    default:
        // Queued even when nothing is held back, so that a message can't pass an earlier one that
        // still waits.
        waiting.append(message);
        return performWaiting();
    }
}

void HostedPage::beginLoad(int number) {
    load = number;
    document->stopAsking();
    // After Stop no start follows, so the end of the stopped load is dropped in loadingChanged and
    // not told under the new number.
    awaitsStart = isOwnNavigation = true;
}

void HostedPage::loadRequest(const WebMessage& message) {
    QWebEngineHttpRequest request(message.text(1));
    // Any other method is sent as the request's default, GET, and without its body.
    if (message.text(2) == "POST") {
        request.setMethod(QWebEngineHttpRequest::Post);
        request.setPostData(message.bytes(4));
    }
    const QVariantMap headers = message.values.value(3).toMap();
    for (auto header = headers.begin(); header != headers.end(); ++header)
        request.setHeader(header.key().toUtf8(), header->toByteArray());
    document->load(request);
}

// A long text is written into its document by a script, so that it keeps the origin of its base address.
void HostedPage::loadText(const QString& html, const QUrl& base) {
    if (html.toUtf8().size() <= longestText) return document->setHtml(html.isEmpty() ? " " : html, base);
    // QJsonDocument wraps an array, not a bare string, so the text travels as an array of one and
    // is spread into the argument. JSON escapes its quotes and line breaks.
    const QByteArray script = "document.write(..." + QJsonDocument(QJsonArray{html}).toJson() + ");";
    const QString address =
        profile.offer(QUuid::createUuid().toString(QUuid::Id128), "text/javascript", script, this);
    // A doctype that a script writes comes too late to choose the rendering mode, so the shell
    // must carry one when the text does. Without it a page made for standards mode would be laid
    // out in quirks mode.
    const bool hasType = html.left(200).trimmed().startsWith("<!doctype", Qt::CaseInsensitive);
    const QString shell = "%1<script charset='utf-8' src='%2'></script>";
    document->setHtml(shell.arg(hasType ? "<!DOCTYPE html>" : "", address), base);
}

void HostedPage::go(int steps) {
    // The sign alone counts: -1 and -3 both go back one entry, and 0 reloads.
    document->triggerAction(steps < 0 ? Document::Back : steps > 0 ? Document::Forward : Document::Reload);
}

// The engine wants its answer at once, so the host waits for the application.
bool HostedPage::mayNavigate(const QUrl& address, QWebEnginePage::NavigationType type) {
    const bool isByPage =
        type == Document::NavigationTypeLinkClicked || type == Document::NavigationTypeFormSubmitted;
    // The exchange stands first so that the flag is used up by this navigation, whatever its type.
    // A click or a form is asked about even if the flag was set.
    if (std::exchange(isOwnNavigation, false) && !isByPage) return true;
    tell(WebMessage::MayNavigate, {++questions, address.toString(QUrl::FullyEncoded), int(type)});
    const auto isVerdict = [this](const WebMessage& message) {
        // The channel serves other pages too, and a verdict for an earlier question may come late;
        // page and number must both match.
        return message.kind == WebMessage::Verdict && message.page == id && message.number(0) == questions;
    };
    const auto verdict = channel.waitFor(isVerdict, QDeadlineTimer(verdictPatience));
    // No verdict within 5 seconds counts as a refusal.
    return verdict && verdict->flag(1);
}

void HostedPage::loadingChanged(const QWebEngineLoadingInfo& info) {
    if (info.status() == QWebEngineLoadingInfo::LoadStartedStatus) {
        awaitsStart = false;
        return tell(WebMessage::Started, {load});
    }
    if (awaitsStart || document->isAsking()) return; // a link that waits has been stopped, and will go on
    // A flag left over from this load would let the page's next navigation through unasked.
    isOwnNavigation = false;
    tellPlace();
    // A server's own page about an error is a page like any other.
    const bool hasPage =
        info.status() == QWebEngineLoadingInfo::LoadSucceededStatus || info.errorCode() >= 400;
    // A 404 therefore ends in Finished, while an engine code of -7 ends in Failed with -1001.
    if (!hasPage) {
        const bool isStopped = info.status() == QWebEngineLoadingInfo::LoadStoppedStatus;
        return tell(WebMessage::Failed, {load, isStopped ? cancelled : urlErrorOf(info.errorCode())});
    }
    document->tellAgent("measure");
    // The load number comes back with the agent's report and goes out as Drawn, after a frame has
    // been shown; Finished doesn't wait for that.
    document->tellAgent("reportDrawn", {"drawn", load});
    tell(WebMessage::Finished, {load});
}

void HostedPage::tellPlace() {
    const QUrl address = document->url();
    tell(WebMessage::Moved,
         {address.scheme() == "data" ? "about:blank" : address.toString(QUrl::FullyEncoded),
          document->history()->canGoBack(), document->history()->canGoForward()});
}

// A new size takes a road of its own to the document; scripts wait until it has arrived.
void HostedPage::resize(const QSize& size) {
    viewport.resizePage(size);
    // Before the first load there is no document to wait for. If a wait is already running, it
    // goes on with its old deadline and compares with the newest size, so a second one isn't
    // needed.
    if (load == 0 || std::exchange(isResizing, true)) return;
    awaitSize(QDeadlineTimer(resizePatience));
}

void HostedPage::awaitSize(const QDeadlineTimer& deadline) {
    const auto compare = [this, deadline](const QVariant& answer) {
        if (!isResizing) return;
        const QVariantList size = answer.toList();
        const bool hasArrived = viewport.view().size() == QSize(size.value(0).toInt(), size.value(1).toInt());
        // If the view is 400 by 800 and the document still says 400 by 600, it is asked again
        // after 2 milliseconds. An empty answer or the end of the patience gives up, so that the
        // queue can't stay blocked.
        if (!hasArrived && !size.isEmpty() && !deadline.hasExpired())
            return QTimer::singleShot(2, this, [this, deadline] { awaitSize(deadline); });
        isResizing = false;
        performWaiting();
    };
    // In a world of its own the script reads the real values, even if the page has redefined
    // innerWidth.
    document->runJavaScript("[innerWidth, innerHeight]", QWebEngineScript::ApplicationWorld, compare);
}

// Scripts, sizes and the mouse take different roads to the document; here they are kept in order.
void HostedPage::performWaiting() {
    const auto wouldOvertakeTap = [this] {
        return tapUnderWay.isActive() && waiting.first().kind == WebMessage::Scroll;
    };
    // The conditions are read again before each message, since performing one can change them:
    // with a tap and then a scroll waiting, the tap starts the timer and the scroll stays, along
    // with all behind it.
    while (!waiting.isEmpty() && !isResizing && !wouldOvertakeTap())
        perform(waiting.takeFirst());
}

void HostedPage::perform(const WebMessage& message) {
    switch (message.kind) {
    case WebMessage::Evaluate:
        return evaluate(message.number(0), message.text(1));
    case WebMessage::Scroll:
        return document->tellAgent("scroll", QJsonArray::fromVariantList(message.values));
    case WebMessage::AwaitFrame:
        // The number returns through passOn as CaughtUp.
        return document->tellAgent("reportDrawn", {"caughtUp", message.number(0)});
    case WebMessage::Finger:
        return document->tellAgent("finger", QJsonArray::fromVariantList(message.values));
    case WebMessage::Tap:
        return tap({message.real(0), message.real(1)});
    case WebMessage::Capture:
        return capture(message.number(0),
                       {message.number(1), message.number(2), message.number(3), message.number(4)},
                       message.number(5));
    case WebMessage::Key:
        for (const auto type : {QEvent::KeyPress, QEvent::KeyRelease})
            viewport.sendToPage(QKeyEvent(type, message.number(0), Qt::KeyboardModifiers(message.number(1)),
                                          message.text(2)));
        return;
    case WebMessage::Type: {
        QInputMethodEvent typed;
        typed.setCommitString(message.text(0));
        return viewport.sendToPage(std::move(typed));
    }
    default:
        return;
    }
}

void HostedPage::evaluate(int question, const QString& script) {
    // Question 0 means that nobody waits for an answer.
    if (question == 0) return document->runJavaScript(script);
    document->runJavaScript(script, [this, question](const QVariant& result) {
        tell(WebMessage::Answer, {question, resultText(result)});
    });
}

// What the engine shows may be older than the page, and lack the parts by which that has grown. Once it shows
// a new mark, it has them all.
void HostedPage::capture(int question, const QRect& rect, int patience) {
    const QRgb color = Viewport::markColor(question);
    document->tellAgent("showMark", {QColor(color).name()});
    // If the mark doesn't appear in time, the picture is taken as it is, so the question still
    // gets its answer.
    awaitMark(color, QDeadlineTimer(patience), [=, this] {
        const QImage image = viewport.capture(rect);
        document->tellAgent("removeMark");
        // The bytes are copied, because the image ends with this function.
        tell(WebMessage::Answer,
             {question, QByteArray(reinterpret_cast<const char*>(image.constBits()), image.sizeInBytes())});
    });
}

void HostedPage::awaitMark(QRgb color, const QDeadlineTimer& deadline, const std::function<void()>& then) {
    if (viewport.cornerColor() == color || deadline.hasExpired()) return then();
    // The deadline is handed on unchanged, so the patience covers all rounds together. If the page
    // is destroyed, the timer goes with it and then isn't called.
    QTimer::singleShot(2, this, [=, this] { awaitMark(color, deadline, then); });
}

// The mouse takes a quicker road than scripts: it waits for the scrolling before it.
void HostedPage::tap(const QPointF& point) {
    // Started before the click is sent, so a scroll right behind it in the queue is already held.
    // If the document never reports the tap, the scroll goes on after a second.
    tapUnderWay.start(tapPatience);
    const auto click = [this, point] {
        viewport.sendToPage(QFocusEvent(QEvent::FocusIn));
        viewport.sendToPage(
            QMouseEvent(QEvent::MouseButtonPress, point, point, Qt::LeftButton, Qt::LeftButton, {}));
        viewport.sendToPage(QMouseEvent(QEvent::MouseButtonRelease, point, point, Qt::LeftButton, {}, {}));
    };
    // The script does nothing; its answer shows that the scripts sent before it have run. The
    // engine also answers while the page is being deleted, and then the timer, bound to this
    // object, drops the click.
    document->runJavaScript("0", [this, click](const QVariant&) { QTimer::singleShot(0, this, click); });
}
