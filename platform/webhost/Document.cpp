/*
 * Decides where a page of the engine may go, and exchanges calls and reports with scripts put into
 * its documents. The agent runs in a world of its own and does what tellAgent asks; the post box
 * in the page's world only posts text. Both report through the console, where
 * javaScriptConsoleMessage knows them by their passwords. Addresses on servers already visited are
 * judged by their content type: on the spot while the engine waits, or, for a clicked link, in the
 * background, after which the agent repeats the click.
 */
#include "platform/webhost/Document.h"

#include <QColor>
#include <QEventLoop>
#include <QJsonDocument>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QThread>
#include <QTimer>
#include <QUuid>
#include <QWebEngineScriptCollection>

namespace {

// Scheme, host and port remain, so another port is another server, while a user name makes no
// difference.
QString serverOf(const QUrl& address) {
    return address.toString(QUrl::RemoveUserInfo | QUrl::RemovePath | QUrl::RemoveQuery |
                            QUrl::RemoveFragment);
}

// Strict, so that nothing that a page has changed can find these functions, or say where it is not.
const QString reporter = R"((function () {
    'use strict';
    const write = console.debug, encode = JSON.stringify, start = '%1' + location.origin + ' ';
    const report = (...values) => write(start + encode(values));
    %2
})();)";

// All that a page's own scripts get.
const QString postBox = "window.postToApplication = text => report('posted', String(text));";

// Runs in a world of its own, where the page can't change it.
const QString agent = R"(
    let driven = [0, 0], touched = null, lastX = 0;
    const slides = element =>
        element.scrollWidth > element.clientWidth && /auto|scroll/.test(getComputedStyle(element).overflowX);
    const reportFocus = element =>
        report('editing', !!element && element.matches(':read-write'));
    const mark = document.createElementNS('http://www.w3.org/1999/xhtml', 'i');
    mark.style = 'all:initial;position:fixed;right:0;bottom:0;width:1px;height:1px;z-index:2147483647';
    const contentPaint = () => new Promise(done => {
        new PerformanceObserver(all => {
            if (all.getEntriesByName('first-contentful-paint').length) done();
        }).observe({type: 'paint', buffered: true});
        setTimeout(done, 20000);
    });

    addEventListener('scroll', () => {
        if (scrollX != driven[0] || scrollY != driven[1]) report('scrolled', ...(driven = [scrollX, scrollY]));
    });
    addEventListener('pointerup', () => report('tapped'), true);
    addEventListener('focusin', event => reportFocus(event.target));
    addEventListener('focusout', event => reportFocus(event.relatedTarget));
    // Once for each picture: one that is as high as the view would make that grow forever.
    const beginnings = new ResizeObserver(entries => {
        const begun = entries.map(entry => entry.target).filter(image => image.naturalWidth);
        begun.forEach(image => beginnings.unobserve(image));
        if (begun.length) report('laidOut');
    });
    // What follows learns the server that led there, not the page's address, which may hold a token.
    const policy = () => Object.assign(document.createElement('meta'), {name: 'referrer', content: 'origin'});
    // Newer engines list earlier pages for scripts, without the addresses of those that have had it from the start.
    if (window.navigation && !document.documentElement) {
        const first = policy();
        document.append(first);
        first.remove();
    }
    document.addEventListener('DOMContentLoaded', () => {
        document.head?.append(policy());
        report('laidOut');
        document.fonts.ready.then(() => report('laidOut'));
        for (const image of document.images) beginnings.observe(image);
    });
    for (const end of ['load', 'error'])
        document.addEventListener(end, event => event.target.tagName == 'IMG' && report('laidOut'), true);
    addEventListener('load', () => report('laidOut'));
    report('type', document.contentType);
    report('scrolled', 0, 0);

    window.agent = {
        scroll(left, top) {
            scrollTo({left, top, behavior: 'instant'});
            driven = [scrollX, scrollY];
        },
        measure() {
            const all = document.scrollingElement;
            if (all) report('measured', all.scrollWidth, all.scrollHeight);
        },
        async reportDrawn(name, number) {
            const hasContent = !!(document.body?.innerText.trim() ||
                                  [...document.images].some(image => image.naturalWidth));
            if (hasContent) await contentPaint();
            for (let frame = 0; frame < 5; ++frame) await new Promise(requestAnimationFrame);
            report(name, number, hasContent);
        },
        showMark(color) {
            mark.style.background = color;
            document.documentElement?.append(mark);
        },
        removeMark() {
            mark.remove();
        },
        follow(address) {
            Object.assign(document.createElement('a'), {href: address, target: '_self'}).click();
        },
        finger(type, x, y) {
            if (type == 'touchstart') [touched, lastX] = [document.elementFromPoint(x, y), x];
            if (!touched) return;
            const changedTouches = [new Touch({identifier: 0, target: touched, clientX: x, clientY: y,
                                               pageX: x + scrollX, pageY: y + scrollY})];
            const touches = /start|move/.test(type) ? changedTouches : [];
            const event = new TouchEvent(type, {bubbles: true, cancelable: true, changedTouches, touches,
                                                targetTouches: touches});
            let row = touched.dispatchEvent(event) ? touched : null;
            while (row && !slides(row)) row = row.parentElement;
            if (row) row.scrollLeft += lastX - x;
            lastX = x;
        }
    };)";

// A HEAD that ends without usable headers counts as TooSlow too, but then GET is tried, so the
// caller gets TooSlow only when a GET ran out of time.
enum class Verdict { Harmless, Harmful, TooSlow };

// Only pages, texts and pictures of pixels pass, for what has another name, or none, may run scripts all the
// same. Some servers name a file only when it is fetched. Where none can be reached, the engine will tell.
void judge(const QUrl& address, QObject* asker, int patience, const std::function<void(Verdict)>& then,
           const QByteArray& method = "HEAD") {
    static const QByteArrayList harmless{"text/html",  "text/plain", "image/png",
                                         "image/jpeg", "image/gif",  "image/webp"};
    static const QList<int> redirects{301, 302, 303, 307, 308};
    QNetworkRequest request(address);
    // When the transfer stands still this long it is aborted, and finished comes with
    // OperationCanceledError.
    request.setTransferTimeout(patience);
    // Belongs to the asker: deleting that ends the request, and its callbacks with it.
    auto* network = new QNetworkAccessManager(asker);
    // As a custom request, a HEAD would wait for the body whose length its answer names.
    QNetworkReply* answer = method == "HEAD" ? network->head(request) : network->get(request);
    const auto conclude = [=](Verdict verdict) {
        // The first conclusion counts: once the headers have settled the matter, the end of the
        // reply must not settle it again.
        answer->disconnect(asker);
        // HEAD can clear an address but not condemn it. Anything but Harmless is asked again with
        // GET, whose verdict is final, so the patience may be spent twice.
        const bool isLast = verdict == Verdict::Harmless || method == "GET";
        isLast ? then(verdict) : judge(address, asker, patience, then, "GET");
    };
    QObject::connect(answer, &QNetworkReply::metaDataChanged, asker, [=] { // the body isn't awaited
        const int status = answer->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
        // The headers of a redirect say nothing about its target, whose own bring this signal
        // again.
        if (redirects.contains(status) && !answer->rawHeader("Location").isEmpty()) return;
        const QByteArray type = answer->header(QNetworkRequest::ContentTypeHeader).toByteArray();
        // "Text/HTML; charset=utf-8" is compared as "text/html". A missing type gives an empty
        // name, which isn't in the list.
        const bool isHarmless = harmless.contains(type.split(';').first().trimmed().toLower());
        conclude(isHarmless ? Verdict::Harmless : Verdict::Harmful);
    });
    QObject::connect(answer, &QNetworkReply::finished, asker, [=] {
        const bool isTooSlow = answer->error() == QNetworkReply::OperationCanceledError;
        // Where a connection is refused, HEAD gives TooSlow, which leads to GET, and GET then
        // gives Harmless: the engine's own load will meet the error and report it.
        conclude(isTooSlow || method == "HEAD" ? Verdict::TooSlow : Verdict::Harmless);
    });
}

// On a thread of its own, since the engine waits for it and must not be called meanwhile.
bool isPageOrPicture(const QUrl& address) {
    constexpr int patience = 10'000; // milliseconds, in which all pages stand still
    // Only Harmless lets an address pass here, so a server that is too slow is refused like a
    // wrong type.
    auto verdict = Verdict::Harmful;
    const std::unique_ptr<QThread> asker(QThread::create([&] {
        QEventLoop loop;
        // With the loop as asker, the request lives on this thread and is gone before the thread
        // ends.
        judge(address, &loop, patience, [&](Verdict found) {
            verdict = found;
            loop.quit();
        });
        loop.exec();
    }));
    asker->start();
    // The thread has finished after this, so `verdict` can be read without a lock.
    asker->wait();
    return verdict == Verdict::Harmless;
}

}

Document::Document(QWebEngineProfile* profile, QObject* parent) : QWebEnginePage(profile, parent) {
    setBackgroundColor(Qt::transparent);
    // Each world has a password of its own, by which a console line shows who wrote it. The page
    // can't read the agent's, which stays in the other world.
    addScript(reporter.arg(agentsPassword, agent), QWebEngineScript::ApplicationWorld);
    addScript(reporter.arg(pagesPassword, postBox), QWebEngineScript::MainWorld);
    // A server stays listed after the page has moved on, since its earlier addresses are still
    // worth guarding.
    connect(this, &Document::urlChanged, this, [this](const QUrl& page) { servers << serverOf(page); });
}

// 32 hexadecimal digits, which need no escaping between the quotes of the reporter.
QString Document::newPassword() { return QUuid::createUuid().toString(QUuid::Id128); }

void Document::addScript(const QString& source, quint32 world) {
    QWebEngineScript script;
    script.setSourceCode(source);
    script.setWorldId(world);
    // Before the page's own scripts: the reporter has to take hold of console.debug and
    // JSON.stringify while they are still the engine's.
    script.setInjectionPoint(QWebEngineScript::DocumentCreation);
    scripts().insert(script);
}

void Document::tellAgent(const QString& function, const QJsonArray& arguments) {
    // For "scroll" with 0 and 40 the script reads agent.scroll(...[0,40]). JSON also does the
    // quoting of text.
    const QString list = QJsonDocument(arguments).toJson(QJsonDocument::Compact);
    // One call of arg fills both places, so percent signs of an address in the list aren't taken
    // for places.
    runJavaScript(QString("agent.%1(...%2)").arg(function, list), QWebEngineScript::ApplicationWorld);
}

// True lets the engine go there. The order matters: files are refused first, then the application
// is asked about the main frame, and only what it allows is judged by type. A clicked link is
// refused at first and followed again once its verdict is there.
bool Document::acceptNavigationRequest(const QUrl& address, NavigationType type, bool isMainFrame) {
    // Holds for inner frames as well as for the page itself.
    if (address.isLocalFile()) return false;
    if (isMainFrame) {
        // Deleting the question also drops its request, so a late verdict can't lead the page away
        // from its new target.
        question.reset(); // it goes elsewhere
        // The permit is good for one navigation: it is cleared whatever the address, and on a
        // match the application isn't asked a second time.
        if (std::exchange(judged, {}) == address) return true;
        if (address.scheme() == "blob" || !mayNavigate(address, type)) return false;
    }
    // Typed addresses, history steps and reloads aren't judged here; links, forms, redirects and
    // the rest are.
    const bool isByPage =
        type != NavigationTypeTyped && type != NavigationTypeBackForward && type != NavigationTypeReload;
    if (!isByPage || !isBesidePages(address)) return true;
    // Only a clicked link in the main frame can be repeated later. A form, a redirect or an inner
    // frame needs its answer now, which blocks the engine.
    if (!isMainFrame || type != NavigationTypeLinkClicked) return isPageOrPicture(address);
    whenHarmless(address, [=, this] {
        // Set before the agent clicks, because that click comes back to acceptNavigationRequest
        // and has to find it.
        judged = address;
        tellAgent("follow", {QString::fromLatin1(address.toEncoded())});
    });
    return false;
}

// Beside a server's pages may lie what anybody has sent there. A drawing or another XML file runs scripts
// like a page, and could learn the addresses of those that were shown before it, with their token: also when
// the way to it leads through other servers.
bool Document::isBesidePages(const QUrl& address) const {
    // The prefix covers https too. Other schemes have no server to compare and are not judged.
    return address.scheme().startsWith("http") && servers.contains(serverOf(address));
}

void Document::whenHarmless(const QUrl& address, const std::function<void()>& then) {
    constexpr int patience = 20'000; // milliseconds, twice; the application gives a load up after 60 seconds
    // Here `then` runs within this call; otherwise in a later turn of the event loop, or not at
    // all if the question is dropped or the address refused.
    if (!isBesidePages(address)) return then();
    // Replaces an earlier question, whose request and callbacks end with it.
    question = std::make_unique<QObject>();
    judge(address, question.get(), patience, [=, this](Verdict verdict) {
        // Waits for the next turn, because the verdict comes from within a signal of the reply,
        // and what follows may delete the question that owns it.
        QTimer::singleShot(0, question.get(), [=, this] { // which ends with what follows
            if (verdict == Verdict::Harmless) return then();
            // The flag tells a server that took too long from one that named a wrong type.
            refused(verdict == Verdict::TooSlow);
            question.reset();
        });
    });
}

void Document::javaScriptConsoleMessage(JavaScriptConsoleMessageLevel, const QString& line, int,
                                        const QString&) {
    const bool isByAgent = line.startsWith(agentsPassword);
    // Ordinary console output ends here. Lines from the page's world count only while the document
    // is an HTML page, so a script in a drawing can't post.
    if (!isByAgent && !(isPage && line.startsWith(pagesPassword))) return;
    // A line is the password, the origin, a space and a JSON array. From ["measured",320,480]
    // comes `what` as "measured", with 320 and 480 as its values.
    const QString origin = line.mid(agentsPassword.size()).section(' ', 0, 0);
    // The agent's password gives the length for both kinds of line, so the two must be equally
    // long. The space left in front doesn't disturb the JSON parser.
    const QByteArray values = line.mid(agentsPassword.size() + origin.size()).toUtf8();
    const QVariantList all = QJsonDocument::fromJson(values).toVariant().toList();
    const QString what = all.value(0).toString();
    // The agent reports the type at the start of each document, which renews the flag.
    if (what == "type") isPage = all.value(1) == "text/html";
    // The agent may report anything; from the page's world only "posted" is passed on.
    if (isByAgent || what == "posted") reported(origin, what, all.mid(1));
}
