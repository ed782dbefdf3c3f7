/*
 * Walks through the reader's screens in a real book and takes pictures on the way. The fixture
 * launches the application, opens the book by its title and turns eight pages; the stops then call
 * the bars and go on from their buttons or slider.
 */
#include "tests/app/support/Tour.h"

#include "platform/ui/input/Finger.h"
#include "tests/app/Reader/Shell/ShelvedBook.h"

namespace {
// The book that comes with the application, opened from the shelf at a page of poems.
struct PresetBook : AppTest {
    PresetBook() {
        launch();
        tap("唐诗三百首");
        for (int page = 0; page < 8; ++page)
            tap(ShelvedBook::rightSide);
    }

    static ZQReaderViewController& reader() { return top<ZQReaderViewController>(); }
    // Expects the bars to be hidden, since the same tap would send visible ones away.
    static ZQReaderBottomView& callBars() {
        tap(ShelvedBook::middle);
        return *reader().controls->bottomView;
    }
};
}

TOUR_STOP_F(PresetBook, ZQReaderViewController) {
    draw();
    const ZQReaderBottomView& bar = callBars();
    draw("bars");
    tap(bar.nightModeBtn);
    draw("night");
}

TOUR_STOP_F(PresetBook, ZQChapterPreviewController) {
    const QPointF thumb = onScreen(callBars().progressSlider->thumbView()).center();
    // Still down when the picture is taken, because lifting it would end the preview.
    Finger finger;
    finger.press(thumb);
    finger.moveTo(thumb + QPointF(120, 0));
    draw();
}

TOUR_STOP_F(PresetBook, ZQReaderLeftViewController) {
    callBars();
    // Sets a bookmark and hides the bars, so that they can be called again; the later tap on the
    // same word opens the list of bookmarks.
    tap("书签");
    tap(callBars().categoryBtn);
    draw();
    tap("书签");
    draw("bookmarks");
    tap("笔记");
    draw("notes");
}

TOUR_STOP_F(PresetBook, ZQReaderSettingViewController) { tap(callBars().settingBtn); }

TOUR_STOP_F(PresetBook, ZQMoreSettingViewController) {
    tap(callBars().settingBtn);
    tap("其他更多设置");
}

TOUR_STOP_F(PresetBook, ZQFontListViewController) {
    tap(callBars().settingBtn);
    tap("其他更多设置");
    tap("字体");
}
