/*
 * Sends a random visitor through the running application and fails the test when a step computes
 * too long, a loading HUD stays, or a page that was left still exists. walk() goes in rounds of
 * fifty steps, each of which starts from a tab; step() looks at the screen once, notes the pages
 * on it and rolls for a gesture. What was noted lasts across the rounds: the counts of taps steer
 * later choices, and the lists of pages feed the check after a return to a tab. The choices come
 * from one seeded generator, so one more or one less call of below() changes all that follows for
 * a seed.
 */
#include "tests/app/Whole/Walker.h"

#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIWindow.h"
#include "tests/app/support/Eyes.h"

#include <QFile>

#include <csignal>
#include <ctime>

#include <execinfo.h>
#include <malloc.h>
#include <unistd.h>

namespace {
// A presented page counts as well, although the stack beneath it may hold only the tab's own page.
bool isAway() {
    const UINavigationController* stack = AppTest::navigation();
    return stack->viewControllers().size() > 1 || stack->presentedViewController();
}

void tellMemory(int steps) {
    QFile pages("/proc/self/statm");
    if (!pages.open(QIODevice::ReadOnly)) return;
    // The second field of statm counts pages, so 51200 of them at 4096 bytes are 200 MB after the
    // shift by 20.
    const qint64 resident = pages.readAll().split(' ').value(1).toLongLong() * sysconf(_SC_PAGESIZE);
    // uordblks leaves out the large blocks that malloc maps one by one; hblkhd adds them.
    const struct mallinfo2 heap = mallinfo2();
    std::printf("After %d steps %lld MB are resident, %zu MB of them live on the heap\n", steps,
                resident >> 20, (heap.uordblks + heap.hblkhd) >> 20);
}

// Of the main thread, which a busy machine doesn't make longer.
double secondsComputed() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// Prints what the main thread is doing whenever it has computed for so many seconds without a new step.
class Watch {
public:
    // The first pair is the interval and the second the first expiry, so a step that keeps
    // computing is printed again and again.
    explicit Watch(int seconds) : time{{seconds, 0}, {seconds, 0}} {
        std::signal(SIGUSR1, [](int) {
            void* calls[50];
            // Writes straight to the descriptor without malloc(), which the interrupted code may
            // be in the middle of.
            backtrace_symbols_fd(calls, backtrace(calls, 50), STDOUT_FILENO);
        });
        sigevent event{};
        event.sigev_notify = SIGEV_SIGNAL;
        event.sigev_signo = SIGUSR1;
        // The clock is that of the thread that calls this, so a Watch must be made on the thread
        // it is to watch.
        timer_create(CLOCK_THREAD_CPUTIME_ID, &event, &timer);
    }
    ~Watch() { timer_delete(timer); }
    // Arming the timer anew drops what the last step has used up, so short steps never add up to
    // an expiry.
    void beginStep() { timer_settime(timer, 0, &time, nullptr); }

private:
    const itimerspec time;
    timer_t timer{};
};
}

void Walker::walk(int steps) {
    constexpr int stepsOfARound = 50;
    // In seconds. The sanitizers make each step ten times as long, and the stand-in's work counts, too.
    constexpr double longestStep = 10;
    constexpr unsigned longestRound = 400; // after which the process ends
    // Half of 10 is 5, so a step that is going to fail has shown its calls at least once before.
    Watch watch(int(longestStep) / 2);
    for (int taken = 0; taken < steps; ++taken) {
        if (taken % stepsOfARound == 0) {
            // Replaces the alarm of the round before. It counts real time and so also ends a step
            // that hangs without computing, which the Watch can't notice.
            alarm(longestRound);
            returnToATab();
            tellMemory(taken);
        }
        watch.beginStep();
        const double start = secondsComputed();
        step();
        if (const double time = secondsComputed() - start; time > longestStep)
            ADD_FAILURE() << "A step kept the application busy for " << time << " s";
        expectNoHUDStays();
    }
    // After 120 steps the last return was at 100; this one checks the pages of the remaining 20.
    returnToATab();
}

void Walker::step() {
    const Sight sight;
    const QString page = notePages(sight);
    // The bounds below add up: of a hundred rolls 62 tap a text, 10 tap anywhere, 8 swipe up, 6
    // swipe another way, 2 press long, 2 wait and 10 go back.
    const int roll = below(100);
    if (UIResponder::firstResponder() && below(3) == 0) return typeSomething();
    // Without a text to tap the roll is still below 72, so it becomes a tap anywhere.
    if (roll < 62 && tapSomething(sight, page)) return;
    if (roll < 72) return AppTest::tap(anyPoint());
    if (roll < 80) return AppTest::swipe(AppTest::up);
    if (roll < 86)
        return AppTest::swipe(QList{AppTest::down, AppTest::leftwards, AppTest::rightwards}[below(3)]);
    if (roll < 88) return AppTest::longPress(anyPoint());
    if (roll < 90) return AppTest::pass(4);
    goBack(sight);
}

QString Walker::notePages(const Sight& sight) {
    QString front;
    for (const Sight::Spot& spot : sight.views()) {
        UIViewController* page = spot.view->controller();
        if (!page) continue;
        front = page->metaObject()->className();
        seen << front;
        // A page first noted on a tab may be noted again while away and then stands in both lists;
        // expectLeftPagesGone() spares it for the first. The lists hold QPointers, which keep no
        // page alive and turn null when it goes.
        auto& known = isAway() ? pages : tabPages;
        if (!known.contains(page)) known << page;
    }
    tellStep("on " + front);
    return front;
}

// The least tapped of a few.
bool Walker::tapSomething(const Sight& sight, const QString& page) {
    QList<Sight::Spot> spots = sight.texts();
    spots.removeIf([](const Sight::Spot& spot) { return spot.text == "返回" || spot.text == "root"; });
    if (spots.isEmpty()) return false;
    const auto key = [&](const Sight::Spot& spot) { return page + spot.text; };
    // Four draws, which may hit the same text twice. Only a smaller count replaces the choice:
    // draws with the counts 3, 1, 1, 0 go from 3 to the first 1 and then to 0. A text not tapped
    // yet on this page counts as 0.
    Sight::Spot chosen = spots[below(spots.size())];
    for (int other = 0; other < 3; ++other)
        if (const Sight::Spot& spot = spots[below(spots.size())];
            taps.value(key(spot)) < taps.value(key(chosen)))
            chosen = spot;
    ++taps[key(chosen)];
    tellStep("at \"" + chosen.text.simplified().left(30) + '"');
    AppTest::tap(chosen.rect.center());
    return true;
}

void Walker::typeSomething() {
    static const QStringList words{
        "红楼", "鲁迅\n", "12", "13800001001", "这一段写得真好，值得一读再读。\n", "😀 <b>&%1'\"", " \n"};
    AppTest::type(words[below(words.size())]);
}

void Walker::goBack(const Sight& sight) {
    const auto back = sight.find("返回", Sight::ToTouch);
    AppTest::tap(back ? back->rect.center() : QPointF(187, 333)); // the middle brings a reader's bars
}

// One may wait below a question.
void Walker::expectNoHUDStays() {
    const auto isAsked = [] {
        const Sight sight;
        return sight.find("取消", Sight::ToTouch) || sight.find("关闭", Sight::ToTouch);
    };
    // A HUD with words is a message and doesn't count as loading.
    const auto isLoading = [&] { return AppTest::hasHUD() && AppTest::hud().isEmpty() && !isAsked(); };
    if (!isLoading()) return;
    AppTest::pass(35);
    if (isLoading()) AppTest::giveUp("A HUD stays");
}

// As a person would, as far as that leads.
void Walker::returnToATab() {
    tellStep("return to a tab");
    // Each try answers a question, goes back or, on even tries without a back button, takes a
    // whole random step, which may lead out where going back doesn't.
    for (int tries = 0; tries < 40 && isAway(); ++tries) {
        const Sight sight;
        notePages(sight);
        const auto answer = sight.find(below(2) ? "确定" : "取消", Sight::ToTouch); // a page may ask first
        if (answer)
            AppTest::tap(answer->rect.center());
        else if (sight.find("返回", Sight::ToTouch) || tries % 2)
            goBack(sight);
        else
            step();
    }
    // After forty vain tries the walk goes on from where it is, without the check, as pages still
    // open are rightly alive.
    if (isAway()) return;
    ZQRoute::route().popToRootController(below(5));
    AppTest::pass(5);
    // Has to come before the check, so that the pages now standing on the tab are in tabPages.
    notePages(Sight());
    expectLeftPagesGone();
}

void Walker::expectLeftPagesGone() {
    pages.removeAll(nullptr);
    for (const QPointer<UIViewController>& page : pages) {
        const QString name = page->metaObject()->className();
        // Each class is reported once in the life of the Walker, however many of its pages stay.
        if (page->parentViewController() || tabPages.contains(page) || reported.contains(name)) continue;
        reported << name;
        ADD_FAILURE() << "A page that was left is still there: " << name.toStdString();
    }
}
