/*
 * Taps, swipes and presses keys on real pages and checks that each gesture reaches the right
 * thing: a gallery, a picture, a footnote, a link, an answer cover, a player or the page itself.
 * The chapters of the illustrated book supply one kind of content after another, and placeOf finds
 * where on the page it lies. Several tests end by checking that the gesture did not also turn the
 * page or call the reader's bars.
 */
#include "app/Reader/Pictures/ZQPicturesViewController.h"
#include "app/Reader/Web/ZQWebViewController.h"
#include "platform/ui/photos/PhotoAlbum.h"
#include "tests/app/ReaderExtras/StoreBook.h"

namespace {
using PageTaps = StoreBook;

TEST_F(PageTaps, AGalleryIsSwipedWithItsCaptionsAndThenTurnsThePage) {
    readIllustrated("附录一");
    ZQPageView& view = pageView();
    const Ref<UIScrollView> gallery = view.overlays.galleryScrollView;
    ASSERT_TRUE(gallery);
    // The caption is drawn into the page's image, so a new caption shows as changed pixels.
    const QImage firstCaption = view.contentImageView->image().pixels();
    swipe(gallery, {-150, 0});
    EXPECT_EQ(page().galleryImageIndex, 1);
    EXPECT_EQ(view.overlays.galleryPageControl->currentPage(), 1);
    EXPECT_NE(view.contentImageView->image().pixels(), firstCaption);

    tap(gallery);
    top<ZQPicturesViewController>();
    // The viewer opens at picture 1, so two swipes lead to 3. After closing, the page's index and
    // the scroll offset, 3 widths, must have followed.
    swipe(leftwards);
    swipe(leftwards);
    tap(middle);
    EXPECT_EQ(page().galleryImageIndex, 3) << "it follows the viewer";
    EXPECT_EQ(gallery->contentOffset().x(), 3 * gallery->width());

    // The gallery has nothing after picture 3, so the same swipe that moved it before now turns
    // the page.
    swipe(gallery, {-150, 0});
    EXPECT_TRUE(pageText().contains("名物小识"));
}

TEST_F(PageTaps, KeysThatSelectWordsTurnNoPageThatHasNone) {
    read("孟子");
    settle();
    // Shift with an arrow key extends a selection. The cover has none, and the key must not fall
    // through to turning the page.
    press(Qt::Key_Right, Qt::ShiftModifier);
    settle();
    EXPECT_EQ(content().currentPageNumber(), 0) << "the cover";
}

TEST_F(PageTaps, APictureZoomsIsSavedAndReturnsToItsPage) {
    readIllustrated("附录二");
    const qsizetype photos = PhotoAlbum::photoPaths().size();
    tap(placeOf(engine::ClickBodyPicture));
    const ZQPictureView& picture = top<ZQPicturesViewController>().currentView();
    see("西湖的长堤与石桥");
    // The picture fills the screen's width, and 333.5 is the middle of a height of 667.
    EXPECT_NEAR(onScreen(picture.imageView.get()).width(), 375, 1);
    EXPECT_NEAR(onScreen(picture.imageView.get()).center().y(), 333.5, 1);
    doubleTap(middle);
    EXPECT_EQ(picture.zoomScale(), 2);
    doubleTap(middle);
    EXPECT_EQ(picture.zoomScale(), 1);
    tap("保存");
    see("已保存到系统相册");
    EXPECT_EQ(PhotoAlbum::photoPaths().size(), photos + 1);
    // One tap closes the viewer. The reader below must not take it as well, or its bars would
    // appear.
    tap(QPointF(100, 100));
    EXPECT_TRUE(pageText().contains("名物小识"));
    EXPECT_TRUE(reader().controls->isHidden());
}

TEST_F(PageTaps, FootnotesAndLinksOpen) {
    readIllustrated("附录二");
    tap(placeOf(engine::ClickFootnote));
    see("毳衣：用鸟兽细毛制成的衣服。");
    // A tap beside the footnote closes it, which has to happen before the links on the page can be
    // tapped.
    tap(QPointF(187, 640));
    seeGo("毳衣：");

    tap(placeOf(engine::LinkType::Web));
    EXPECT_EQ(top<ZQWebViewController>().currentRequestURL().host(), "127.0.0.1");
    see("无法打开链接“http://127.0.0.1");
    tap("返回");

    // A link inside the book jumps to another page and offers a way back; once used, that button
    // goes away.
    tap(placeOf(engine::LinkType::File));
    EXPECT_TRUE(pageText().contains("哪一年"));
    tap("返回原处");
    EXPECT_TRUE(pageText().contains("名物小识"));
    seeGo("返回原处");
}

TEST_F(PageTaps, AnswersAreUncoveredOneByOneBelowAMovingPicture) {
    // Marks the guide as seen, so that it doesn't lie over the covers and catch the taps.
    ZQGlobal::setHasShowAnswerGuideView(true);
    readIllustrated("附录三");
    const auto isMoving = [](UIImageView* view) { return view->image().images().size() > 1; };
    const QList<ZQAnswerCoverItem> bars = pageView().overlays.answerCovers.coverRects();
    ASSERT_EQ(bars.size(), 2);
    // A tap on a cover switches between hidden and shown, for that cover alone.
    tap(bars[1].rect.center());
    EXPECT_EQ(bars[0].view->alpha(), 1);
    EXPECT_EQ(bars[1].view->alpha(), 0);
    tap(bars[1].rect.center());
    EXPECT_EQ(bars[1].view->alpha(), 1);
    EXPECT_EQ(std::ranges::count_if(all<UIImageView>(), isMoving), 1);
    EXPECT_TRUE(reader().controls->isHidden());
    // The bar keeps its left edge and grows by one point above and below, from 10 and 20 to 9 and
    // 22; its width of 10 is raised to 45.
    EXPECT_EQ(ZQAnswerCoverList::barOver({5, 10, 10, 20}), QRectF(5, 9, 45, 22));
}

TEST_F(PageTaps, ATuneAndAFilmPlayInABookOfTheStore) {
    readIllustrated("附录四");
    tap(placeOf(engine::ClickAudio));
    see("正在播放");
    see("/00:14");
    tap("停止");
    tap(placeOf(engine::ClickVideo));
    see("全屏");
    see("/00:14");
}
}
