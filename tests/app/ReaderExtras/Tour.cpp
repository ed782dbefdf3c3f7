/*
 * Leads the app to the reader's pages one by one and has them drawn, so that their looks can be
 * examined. Stops that need an open book use StoreBook and its helpers, while the serial's ending
 * is put on the screen by itself. A stop may draw several states under names of their own, so the
 * order of taps and draws decides what each picture shows.
 */
#include "tests/app/support/Tour.h"

#include "app/Reader/Actions/ReaderActions.h"
#include "app/Reader/Ending/ZQNovelEndingPageView.h"
#include "app/Reader/Pages/ZQDoublePageView.h"
#include "app/Reader/Search/ZQBookInnerSearchController.h"
#include "app/Reader/Tips/ZQAnswerGuideView.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "tests/app/ReaderExtras/StoreBook.h"
#include "tests/app/support/SeenTips.h"
#include "tests/app/support/WebHands.h"

TOUR_STOP_F(StoreBook, PageOverlays) {
    // Otherwise the guide would lie over the page with the answers.
    ZQGlobal::setHasShowAnswerGuideView(true);
    readIllustrated("附录一");
    draw();
    // The tap is low on the right because one on the gallery would open the picture viewer instead
    // of turning the page.
    tap(QPointF(rightSide.x(), 620));
    tap(placeOf(engine::ClickFootnote));
    draw("footnote");
    // Closes the footnote, which would otherwise take the tap on the link.
    tap(QPointF(187, 640));
    tap(placeOf(engine::LinkType::File));
    draw("answers");
    tap(QPointF(rightSide.x(), 620));
    draw("film");
}

TOUR_STOP_F(StoreBook, ZQPicturesViewController) {
    readIllustrated("附录二");
    tap(placeOf(engine::ClickBodyPicture));
}

TOUR_STOP_F(StoreBook, ZQBookInnerSearchController) {
    readPreset();
    openSearch();
    type("明月");
    draw();
    tap(all<ZQReaderSearchResultCell>().at(1));
    draw("hit");
}

TOUR_STOP_F(StoreBook, ZQWebViewController) {
    readPreset();
    openSearch();
    type("诗");
    tap("必应");
    inPage::see("搜索结果");
}

TOUR_STOP_F(StoreBook, ZQReaderTipView) {
    // Tips that were seen before would not come again, so they are forgotten before the book
    // opens.
    SeenTips::forget();
    readPreset();
    draw();
    tap("关闭");
    pass(3);
    draw("settings");
    tap(onScreen(reader().controls->bottomView->settingBtn.get()).center());
    tap("进入书架");
    pass(4);
    tap(callBars().bottomView->categoryBtn);
    tap(QPointF(365, 330));
    draw("contents");
}

TOUR_STOP_F(StoreBook, ZQEndingPageView) {
    readPreset();
    readToTheEnd();
    draw();
    tap(callBars().bottomView->nightModeBtn);
    // Takes the bars away, so that the night colours of the whole page are drawn.
    tap(QPointF(middle.x(), 120));
    draw("night");
}

TOUR_STOP_F(StoreBook, ZQTrialEndingPageView) {
    read("西游记", ZQEBook::Trial);
    readToTheEnd();
}

TOUR_STOP(ZQNovelEndingPageView) {
    // The view needs just an id and a type here, so no reader is opened.
    const auto serial = ZQEBook::buildEbook();
    serial->bookId = "1960000002";
    serial->type = ZQEBook::SerialByChapter;
    put(make<ZQNovelEndingPageView>(QRectF(), serial), {0, 0, 375, 667});
    see("小伙伴还在买");
}

TOUR_STOP_F(StoreBook, ZQReaderCommentViewController) {
    readPreset();
    openComment();
    // Text and pictures together show the page as it looks when filled in.
    type("评论内容",
         "小时候背过的诗，如今再读，才懂得“每逢佳节倍思亲”的分量。注释简明，排版也舒服，适合每天读上几首。");
    pickPhotos(3);
}

TOUR_STOP_F(StoreBook, ZQBookTraceViewController) {
    readPreset();
    content().gotoProgress(0.6);
    settle();
    content().addBookmarkForCurPage();
    const auto note = make<ZQBookMark>();
    note->bookId = reader().book->bookId;
    note->type = ZQBookMark::Note;
    note->noteText = "二十个字里有声有色，把春天的早晨写尽了。";
    // A minute in the past keeps the note's time apart from that of the bookmark just made. The
    // note goes straight into the database, so it has to be there before the trace page is opened.
    note->addTime = note->modifyTime = QDateTime::currentSecsSinceEpoch() - 60;
    ZQDatabaseManager::insertModelWithObject(*note);
    reader().actions->traceBtnClicked();
    pass(2);
}

TOUR_STOP_F(StoreBook, ZQDoublePageView) {
    readPreset();
    content().gotoPageNumber(9);
    settle();
    QList<Ref<ZQPageView>> pages;
    for (const Ref<ZQPageView>& shown : content().loadedPageViews()) {
        // The spread is made of copies, so the reader keeps its own page views. Two pages of 187.5
        // points fill the width of 375. At least two page views must be loaded, as the first two
        // are used below.
        pages << make<ZQPageView>(QRectF(0, 0, 187.5, 400), ZQPageView::Reflowable);
        // The image is set by hand and nothing is loaded, so the waiting view has to be removed by
        // hand too.
        pages.last()->hideWaitingView();
        pages.last()->contentImageView->setImage(shown->contentImageView->image());
        pages.last()->pageNumLabel->setText(shown->pageNumLabel->text());
    }
    const auto spread = make<ZQDoublePageView>(QRectF(0, 0, 375, 400), pages[0], pages[1]);
    spread->setBackgroundColor(content().view()->backgroundColor());
    const auto guide = make<ZQAnswerGuideView>(reader().view()->bounds());
    guide->setBackgroundColor(Qt::darkGray);
    guide->addSubview(spread);
    reader().view()->addSubview(guide);
    settle();
    draw();
    // A tap removes the guide from the reader, so the drawing has to come before it.
    tap(QPointF(187, 600));
    EXPECT_FALSE(guide->superview());
}
