/*
 * Checks that the reader's tips appear one after another on a first reading and stay away
 * afterwards. The first test forgets the seen tips, walks through them, and starts the app again
 * to find none; the second closes the book while a question is open.
 */
#include "app/Common/ZQGlobal.h"
#include "app/Reader/Tips/ZQTTSTipView.h"
#include "tests/app/ReaderExtras/StoreBook.h"
#include "tests/app/support/SeenTips.h"

namespace {
using Tips = StoreBook;

TEST_F(Tips, ComeInTheirOrderAndOnlyOnce) {
    life([&] {
        SeenTips::forget();
        readPreset();
        see("点击中间");
        // Without waiting, the tip is caught while it is still on screen.
        withoutWaiting([&] {
            tap(rightSide);
            first<ZQTTSTipView>();
        });
        pass(3);
        EXPECT_FALSE(reader().controls->isHidden());
        tap(QPointF(middle.x(), 100));
        tap("打开上次阅读");
        EXPECT_TRUE(hud().contains("自动打开"));
        EXPECT_TRUE(ZQGlobal::isAutoOpenLastReadBookOn());

        tap(callBars().bottomView->categoryBtn);
        tap(QPointF(365, 330));
        EXPECT_TRUE(reader().hasModalSubView());
        tap(middle);
        tap(callBars().topToolBar->backBtn);
    });
    life([&] {
        launch();
        tap("唐诗三百首");
        tap(callBars().bottomView->categoryBtn);
        // The same tap brought up a tip in the first life; now nothing may come.
        tap(QPointF(365, 330));
        EXPECT_FALSE(reader().hasModalSubView());
        dontSee("进入书架");
    });
}

TEST_F(Tips, TheQuestionWhatToOpenGoesWithItsBook) {
    launch();
    // With the stored answer removed, the question is asked again.
    UserDefaults::standard().remove("bookShelfWhereToGoKey");
    readPreset();
    callBars();
    see("进入书架");
    reader().close();
    dontSee("进入书架");
}
}
