#include "platform/ui/input/DeskFocus.h"
#include "tests/app/support/AppTest.h"
#include "tests/engine/support/TemporaryFolder.h"

namespace {
struct Keyboard : AppTest {
    // Presses Tab until the ring is around the text.
    static void tabTo(const QString& text) {
        for (int presses = 0; presses < 60; presses++) {
            press(Qt::Key_Tab);
            settle();
            const UIView* ringed = DeskFocus::view();
            if (ringed && onScreen(ringed).contains(onScreen(see(text)).center())) return;
        }
        giveUp("Tab doesn't lead to " + text);
    }
    static void pressAndWait(int key) {
        press(key);
        settle();
    }
};
}

TEST_F(Keyboard, OpensABookAndItsContentsAndChangesTheTab) {
    const engine::test::TemporaryFolder folder;
    launch();
    openFromOutside(
        QString::fromStdString(folder.write("夜航船.txt", "第一章 春江\n江水\n第二章 花月\n月亮\n")));
    pressAndWait(Qt::Key_Escape);
    tabTo("夜航船");
    pressAndWait(Qt::Key_Return);
    dontSee("目录");
    press(Qt::Key_Tab); // to the page, whose tap shows the bars
    pressAndWait(Qt::Key_Return);
    tabTo("目录");
    pressAndWait(Qt::Key_Return);
    tabTo("第二章 花月");
    pressAndWait(Qt::Key_Return);
    pressAndWait(Qt::Key_Escape);
    tabTo("书城");
    pressAndWait(Qt::Key_Space);
    see("精选");
}
