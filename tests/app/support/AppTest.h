#pragma once

#include "platform/core/Object.h"
#include "tests/app/support/Logged.h"
#include "tests/app/support/Printing.h"
#include "tests/app/support/Target.h"

#include <QColor>
#include <QRectF>
#include <QVariantMap>

#include <gtest/gtest.h>

#include <functional>

class StandIn;
class UINavigationController;
class UIViewController;
class UIWindow;

// A new phone with servers of its own, and a person who uses it (tests/README.md). Each step waits for what
// it needs, and returns when the phone has come to rest. A step that can't be taken ends the test.
class AppTest : public testing::Test {
public:
    using Steps = std::function<void()>;

    static constexpr QPointF up{0, -240}, down{0, 240}, leftwards{-240, 0}, rightwards{240, 0};

    AppTest();
    void TearDown() override;

    StandIn& seller; // "standin/StandIn.h"
    void stopServer();
    void startServer();

    // The application. Signing in and opening start it, unless the test has put up a window of its own.
    void launch(const QVariantMap& options = {});
    void signInAs(qint64 person); // "standin/users/People.h"; without the login page
    void open(const QString& link, const QVariantMap& parameters = {}); // a screen or a tab
    void openFromOutside(const QString& fileOrLink);
    void leaveAndComeBack(); // to the background

    // Restarts: each life runs in a new process, on the same home and world. What stands around the lives
    // runs in all of them, so values go from one to the next only by remember().
    void life(const Steps& steps);
    void lifeOnSecondPhone(const Steps& steps); // another home; not for the first life
    void kill();                                // as a life's last step: it ends without saving
    static void remember(const QString& name, const QVariant& value);
    static QVariant remembered(const QString& name);

    // Single views and pages, with or without the application.
    static UIWindow* window();
    static UINavigationController* navigation();
    template <typename View>
    static View* put(const Ref<View>& view, const QRectF& frame) {
        putView(view.get(), frame);
        return view.get();
    }
    template <typename Page>
    static Page* push(const Ref<Page>& page) {
        pushPage(page.get());
        return page.get();
    }

    // Hands. What is out of sight in a list is scrolled to.
    static void tap(const Target& target);
    static void doubleTap(const Target& target);
    static void longPress(const Target& target);
    static void swipe(const QPointF& way); // across the screen's middle, with speed
    static void swipe(const Target& from, const QPointF& way);
    static void drag(const Target& from, const QPointF& way); // and rests before it lets go
    static void scrollToEnd(); // of the list, which may then load one more page
    static void pullToRefresh();
    static void goBack();
    static void type(const QString& text);                                   // where the caret is
    static void type(const Target& field, const QString& text);              // in place of what it holds
    static void compose(const QString& preedit, const QString& commit = {}); // as an input method does
    static bool press(int key, Qt::KeyboardModifiers modifiers = {}, const QString& text = {});
    // Doesn't wait: for keys that follow each other at once, or meet a movement.
    static bool pressQuickly(int key, Qt::KeyboardModifiers modifiers = {}, const QString& text = {});

    // Eyes.
    static UIView* see(const Target& target);  // waits for it, and scrolls to it
    static void dontSee(const Target& target); // now, where the screen stands
    static void seeGo(const Target& target);   // waits until it has gone
    static bool isInSight(const Target& target);
    static QStringList texts(); // all in sight, in reading order
    static QString hud();       // what the HUD says; empty without one
    static bool hasHUD();       // also one that only turns
    template <typename Page>
    static Page& top() { // waits for a page of this class to be in sight
        return *static_cast<Page*>(pageInSight(Page::staticMetaObject));
    }
    template <typename View>
    static QList<View*> all() { // in sight, in reading order
        QList<View*> views;
        for (QObject* view : viewsInSight(View::staticMetaObject))
            views << static_cast<View*>(view);
        return views;
    }
    template <typename View>
    static View& first() { // waits for one
        return *static_cast<View*>(firstInSight(View::staticMetaObject));
    }
    static QRectF onScreen(const UIView* view);
    static QColor colorAt(const QPointF& point);
    static void draw(const QString& name = {}); // to build/pictures/<name>.png; in the tour see Tour.h

    // Time. The phone's clocks stand still, but for these and for what is waited for.
    static void settle();             // until work, movements and delays of a moment have ended
    static void pass(double seconds); // costs no real time
    static bool waitUntil(const std::function<bool()>& condition);
    static void withoutWaiting(const Steps& steps); // for work under way, such as a slow server's answer
    template <typename Task>
    static Task ended(const Task& task) {
        if (!waitUntil([&] { return task.isCompleted(); })) giveUp("A task does not end");
        return task;
    }

    [[noreturn]] static void giveUp(const QString& why);

private:
    void launchUnlessAlone();
    void live(const QString& phone, const Steps& steps);
    static void putView(UIView* view, const QRectF& frame);
    static void pushPage(UIViewController* page);
    static QObject* pageInSight(const QMetaObject& pageClass);
    static QObject* firstInSight(const QMetaObject& viewClass);
    static QList<QObject*> viewsInSight(const QMetaObject& viewClass);
};
