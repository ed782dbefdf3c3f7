#pragma once

#include "platform/ui/Look.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/Finger.h"
#include "tests/core/BuildFolder.h"

#include <QCoreApplication>

#include <gtest/gtest.h>

// A page that writes down what it is told: "a+" it will appear, "a!" it has, "a-" it will go, "a." it has
// gone.
class Page : public UIViewController {
public:
    explicit Page(const QString& name, QString* log = nullptr) : log(log) { setTitle(name); }

    void viewDidLoad() override { view()->setBackgroundColor(Look::surface()); }
    void viewWillAppear(bool) override { note('+'); }
    void viewDidAppear(bool) override { note('!'); }
    void viewWillDisappear(bool) override { note('-'); }
    void viewDidDisappear(bool) override { note('.'); }
    bool prefersStatusBarHidden() override { return hidesStatusBar; }
    bool navigationControllerShouldPop(UINavigationController*) override { return mayLeave; }

    bool hidesStatusBar = false;
    bool mayLeave = true;

private:
    void note(QChar what) {
        if (log) *log += title() + what + ' ';
    }
    QString* log;
};

// A phone whose time passes by the test alone.
class Phone : public testing::Test {
protected:
    Phone() {
        clock.setManual(true);
        clock.advance(1);
    }
    ~Phone() override {
        window = nullptr;
        UIScreen::mainScreen().settle();
        clock.setManual(false);
    }

    void show(const Ref<UIViewController>& root) {
        window->setRootViewController(root);
        window->makeKeyAndVisible();
        wait(0.1);
    }
    void wait(double seconds) {
        clock.advance(seconds);
        QCoreApplication::processEvents();
    }
    QString heard() { return std::exchange(log, {}).trimmed(); }
    // Lies in build/pictures, for looking at.
    static void photograph(const QString& name) {
        const QImage picture = UIScreen::mainScreen().picture();
        EXPECT_TRUE(picture.save(pictureFile("screen-" + name)));
    }

    AnimationClock& clock = AnimationClock::shared();
    Ref<UIWindow> window = make<UIWindow>();
    QString log;
};
