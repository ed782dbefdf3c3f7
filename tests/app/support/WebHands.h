#pragma once

#include "platform/ui/web/JavaScriptBridge.h"
#include "platform/ui/web/UIWebView.h"
#include "tests/app/support/AppTest.h"

// Steps inside the web page in sight, whose texts the eyes of AppTest can't read.
namespace inPage {
inline QString run(const QString& script) {
    return AppTest::first<UIWebView>().stringByEvaluatingJavaScript(script);
}

inline bool has(const QString& text) { return run("document.body.innerText").contains(text); }

inline void see(const QString& text) {
    if (!AppTest::waitUntil([&] { return has(text); })) AppTest::giveUp("The web page does not say " + text);
    AppTest::settle();
}

// The first element with just this text. What the page then does comes later: wait for it.
inline void tap(const QString& text) {
    see(text);
    const QStringList middle = run(QString(R"({
        const element = [...document.body.querySelectorAll('*')].find(each => each.textContent == %1);
        const box = element.getBoundingClientRect();
        [scrollX + box.x + box.width / 2, scrollY + box.y + box.height / 2];
    })")
                                       .arg(JavaScriptBridge::literal(text)))
                                   .split(',');
    if (middle.size() != 2) AppTest::giveUp("No element of the web page is just " + text);
    const QPointF point(middle[0].toDouble(), middle[1].toDouble());
    UIScrollView* content = AppTest::first<UIWebView>().scrollView();
    content->scrollRectToVisible({point - QPointF(1, 40), QSizeF(2, 80)}, false);
    AppTest::tap(content->convertPointToView(point, nullptr));
}

// As the page's own script would; returns when the application has handled it.
inline void call(const QString& handler, const QVariantMap& data = {}) {
    UIWebView& view = AppTest::first<UIWebView>();
    bool isHandled = false;
    const QObject listener;
    QObject::connect(&view, &UIWebView::messagePosted, &listener,
                     [&](const QString& text) { isHandled |= text.contains('"' + handler + '"'); });
    view.evaluateJavaScript("JavaScriptBridge.callHandler(..." +
                            JavaScriptBridge::literal(QVariantList{handler, data}) + ")");
    if (!AppTest::waitUntil([&] { return isHandled; }))
        AppTest::giveUp("The call does not arrive: " + handler);
    AppTest::settle();
}
}
