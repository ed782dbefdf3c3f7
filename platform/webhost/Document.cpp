#include "platform/webhost/Document.h"

#include <QColor>
#include <QEventLoop>
#include <QJsonDocument>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QThread>
#include <QUuid>
#include <QWebEngineScriptCollection>

namespace {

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

// What its server calls a file; nothing where none can be reached. On a thread of its own, since the engine
// waits for it and must not be called meanwhile.
std::optional<QByteArray> typeOf(const QUrl& address, const QByteArray& method) {
    constexpr int patience = 10'000; // milliseconds
    std::optional<QByteArray> type;
    const std::unique_ptr<QThread> asker(QThread::create([&] {
        QNetworkAccessManager network;
        QNetworkRequest request(address);
        request.setTransferTimeout(patience);
        const std::unique_ptr<QNetworkReply> answer(network.sendCustomRequest(request, method));
        QEventLoop loop;
        QObject::connect(answer.get(), &QNetworkReply::finished, &loop, &QEventLoop::quit);
        QObject::connect(answer.get(), &QNetworkReply::metaDataChanged, &loop, [&] { // the body isn't awaited
            if (answer->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt() / 100 == 3) return;
            const QByteArray name = answer->header(QNetworkRequest::ContentTypeHeader).toByteArray();
            type = name.split(';').first().trimmed().toLower();
            loop.quit();
        });
        loop.exec();
        if (!type && answer->error() == QNetworkReply::OperationCanceledError) type.emplace(); // too slow
    }));
    asker->start();
    asker->wait();
    return type;
}

// Only pages, texts and pictures of pixels pass, for what has another name, or none, may run scripts all the
// same. Some servers name a file only when it is fetched. Where none can be reached, the engine will tell.
bool isPageOrPicture(const QUrl& address) {
    static const QByteArrayList harmless{"text/html",  "text/plain", "image/png",
                                         "image/jpeg", "image/gif",  "image/webp"};
    return std::ranges::any_of(QByteArrayList{"HEAD", "GET"}, [&](const QByteArray& method) {
        const auto type = typeOf(address, method);
        return !type || harmless.contains(*type);
    });
}

}

Document::Document(QWebEngineProfile* profile, QObject* parent) : QWebEnginePage(profile, parent) {
    setBackgroundColor(Qt::transparent);
    addScript(reporter.arg(agentsPassword, agent), QWebEngineScript::ApplicationWorld);
    addScript(reporter.arg(pagesPassword, postBox), QWebEngineScript::MainWorld);
    connect(this, &Document::urlChanged, this, [this](const QUrl& page) { servers << serverOf(page); });
}

QString Document::newPassword() { return QUuid::createUuid().toString(QUuid::Id128); }

void Document::addScript(const QString& source, quint32 world) {
    QWebEngineScript script;
    script.setSourceCode(source);
    script.setWorldId(world);
    script.setInjectionPoint(QWebEngineScript::DocumentCreation);
    scripts().insert(script);
}

void Document::tellAgent(const QString& function, const QJsonArray& arguments) {
    const QString list = QJsonDocument(arguments).toJson(QJsonDocument::Compact);
    runJavaScript(QString("agent.%1(...%2)").arg(function, list), QWebEngineScript::ApplicationWorld);
}

bool Document::acceptNavigationRequest(const QUrl& address, NavigationType type, bool isMainFrame) {
    if (address.isLocalFile()) return false;
    if (isMainFrame && (address.scheme() == "blob" || !mayNavigate(address, type))) return false;
    const bool isByPage =
        type != NavigationTypeTyped && type != NavigationTypeBackForward && type != NavigationTypeReload;
    return !isByPage || isHarmless(address);
}

// Beside a server's pages may lie what anybody has sent there. A drawing or another XML file runs scripts
// like a page, and could learn the addresses of those that were shown before it, with their token: also when
// the way to it leads through other servers.
bool Document::isHarmless(const QUrl& address) const {
    const bool isBesidePages = address.scheme().startsWith("http") && servers.contains(serverOf(address));
    return !isBesidePages || isPageOrPicture(address);
}

void Document::javaScriptConsoleMessage(JavaScriptConsoleMessageLevel, const QString& line, int,
                                        const QString&) {
    const bool isByAgent = line.startsWith(agentsPassword);
    if (!isByAgent && !(isPage && line.startsWith(pagesPassword))) return;
    const QString origin = line.mid(agentsPassword.size()).section(' ', 0, 0);
    const QByteArray values = line.mid(agentsPassword.size() + origin.size()).toUtf8();
    const QVariantList all = QJsonDocument::fromJson(values).toVariant().toList();
    const QString what = all.value(0).toString();
    if (what == "type") isPage = all.value(1) == "text/html";
    if (isByAgent || what == "posted") reported(origin, what, all.mid(1));
}
