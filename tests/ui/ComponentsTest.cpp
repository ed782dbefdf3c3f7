/*
 * Drives the ready-made components with a simulated finger, key presses and a clock that the tests
 * move on themselves. The fixture is the delegate of the search bar and the carousels: its event
 * callbacks append to log, and comparing heard() with one string checks the content and the order
 * of the calls together. Touches go to window coordinates, so the put helpers add a view and lay
 * it out before anything is tapped. The last test composes a page of all the components and
 * photographs it.
 */
#include "tests/ui/Pages.h"

#include "platform/core/Activity.h"
#include "platform/ui/components/BannerView.h"
#include "platform/ui/components/MarqueeLabel.h"
#include "platform/ui/components/TagCloudView.h"
#include "platform/ui/components/UISearchBar.h"
#include "platform/ui/photos/SamplePhotos.h"

#include <QKeyEvent>
#include <QTest>

namespace {
// QObject is a base so that a test can give itself as the context of a signal connection, as the
// banner test does.
class ComponentsTest : public Phone, public QObject, public UISearchBarDelegate, public CarouselViewDelegate {
protected:
    ComponentsTest() { show(make<Page>("a")); }

    void searchBarTextDidChange(UISearchBar*, const QString& text) override { log += '[' + text + ']'; }
    void searchBarSearchButtonClicked(UISearchBar* bar) override { log += "search " + bar->text(); }

    int numberOfItemsInCarousel(CarouselView*) override { return 5; }
    Ref<UIView> carouselViewForItem(CarouselView*, int index, const Ref<UIView>&) override {
        // The reusable view on offer is ignored and a new cover made each time. The index must
        // stay below five, the number of pictures and of items reported.
        const auto cover = make<UIImageView>(QRectF(0, 0, 100, 140));
        cover->setImage(pictures[index]);
        cover->setContentMode(UIView::ScaleAspectFill);
        cover->setClipsToBounds(true);
        return cover;
    }
    CarouselPlace carouselPlaceForOffset(CarouselView*, double offset) override {
        // Covers are 100 wide but only 70 apart, so neighbours overlap. The third value falls with
        // distance to keep the middle one on top. An offset of -2 gives -140, 0.7 and -2.
        return {offset * 70, 1 - 0.15 * std::abs(offset), -std::abs(offset)};
    }
    void carouselDidSelectItem(CarouselView* carousel, int index) override {
        // The offset is asked for during the callback, so the log shows where the item stood when
        // it was tapped, before the carousel moves to it.
        log += QString("%1 at %2 ").arg(index).arg(carousel->offsetForItemAtIndex(index));
    }

    template <typename View>
    Ref<View> put(const QRectF& frame) {
        // The layout is forced here because a tap that follows at once needs the view's parts in
        // place.
        const auto view = make<View>(frame);
        window->addSubview(view);
        window->layoutIfNeeded();
        return view;
    }
    Ref<CarouselView> putCovers(const QRectF& frame, bool wraps) {
        const auto carousel = put<CarouselView>(frame);
        carousel->delegate = static_cast<ComponentsTest*>(this);
        // The delegate and wraps are set before reloadData, which is what makes the carousel take
        // them up.
        carousel->wraps = wraps;
        carousel->reloadData();
        return carousel;
    }
    Ref<BannerView> putBanner(const QRectF& frame, int count, double interval) {
        QStringList addresses;
        for (int index = 0; index < count; index++) {
            addresses << QString("http://127.0.0.1:1/banner%1.jpg").arg(index);
            // The image is stored under its address before the banner is given that address, so it
            // can come from the cache and no server is needed. count may be at most five, the size
            // of pictures.
            ImageCache::shared().store(pictures[index].jpegData(0.9), addresses.last());
        }
        const auto banner = put<BannerView>(frame);
        banner->autoScrollTimeInterval = interval;
        banner->setImageURLs(addresses);
        return banner;
    }
    void swipe(double distance) {
        // The flick is centred on x 187 at y 100, so the view under test must cover that height. A
        // positive distance moves right, towards the earlier item: 200 runs from 87 to 287.
        Finger::flick({187 - distance / 2, 100}, {187 + distance / 2, 100});
        wait(1);
    }

    QList<UIImage> pictures{SamplePhotos::draw(0), SamplePhotos::draw(1), SamplePhotos::draw(2),
                            SamplePhotos::draw(3), SamplePhotos::draw(6)};
};

// Wider than any label or tag cloud used here, which forces the marquee to scroll and a tag to be
// cut to its line.
const QString longSlogan = "读书不觉已春深，一寸光阴一寸金。不是道人来引笑，周情孔思正追寻。";
}

TEST_F(ComponentsTest, TheArrowsMoveACarouselThatHasTheRing) {
    const auto carousel = putCovers({0, 100, 375, 160}, false);
    // Tab comes first because the arrows reach the carousel only once it has the ring. From item 0
    // the two rights and one left go 1, 2, 1, and the wait lets each step finish.
    for (const Qt::Key key : {Qt::Key_Tab, Qt::Key_Right, Qt::Key_Right, Qt::Key_Left}) {
        QKeyEvent press(QEvent::KeyPress, key, {});
        UIApplication::sharedApplication().pressKey(press);
        wait(1);
    }
    EXPECT_EQ(carousel->currentItemIndex(), 1);
}

TEST_F(ComponentsTest, SearchBarTellsWhatIsTypedClearedAndAskedFor) {
    const auto bar = put<UISearchBar>({0, 20, 375, 44});
    bar->delegate = static_cast<ComponentsTest*>(this);
    Finger::tap(bar.get());
    bar->textField()->insertText("红楼");
    QKeyEvent enter(QEvent::KeyPress, Qt::Key_Return, {});
    UIApplication::sharedApplication().pressKey(enter);
    window->layoutIfNeeded();
    // The clear button, at the right end and at half height of the bar: 20 + 44 / 2 = 42. The
    // layout before it puts the button in place, and clearing is told as a change to empty text,
    // the "[]" below.
    Finger::tap(QPointF(353, 42));
    EXPECT_EQ(heard(), "[红楼]search 红楼[]");
    bar->resignFirstResponder();
    EXPECT_FALSE(UIResponder::firstResponder());
}

TEST_F(ComponentsTest, TagsWrapAndGiveTheirViewItsHeight) {
    const auto row = put<UIView>({0, 100, 200, 300});
    const auto cloud = make<TagCloudView>();
    row->addSubview(cloud);
    cloud->pinEdges(row.get());
    // The insets run top, left, bottom, right. The odd 17 at the bottom makes sure that the height
    // below is not computed with the top inset by mistake.
    cloud->setPadding(makeInsets(10, 10, 17, 10));
    for (const QString& text : QStringList{"武侠", "科幻", "古典文学名著", longSlogan})
        cloud->addTag(text);
    window->layoutIfNeeded();
    const QList<Ref<UIButton>> tags = cloud->tagButtons();
    EXPECT_EQ(tags[1]->origin(), QPointF(tags[0]->right() + 8, 10));
    EXPECT_EQ(tags[2]->origin(), QPointF(10, tags[0]->bottom() + 8));
    // The slogan is longer than a line, so its tag is held to the room between the insets and ends
    // at 200 - 10.
    EXPECT_EQ(tags[3]->right(), 190);
    EXPECT_NEAR(row->systemLayoutSizeFitting({200, 0}, layoutPriorityRequired).height(),
                tags[3]->bottom() + 17, 0.5);

    // The signal's index goes straight into the removal, so it must be the tag's present place.
    // Once tag 0 is gone, tags[2] stands at index 1; with its old index 2 the slogan would be
    // removed instead. The list tags is a copy and keeps the removed buttons alive for the
    // comparison.
    connect(cloud.get(), &TagCloudView::tagTapped, cloud.get(), &TagCloudView::removeTagAtIndex);
    Finger::tap(tags[0].get());
    window->layoutIfNeeded();
    Finger::tap(tags[2].get());
    EXPECT_EQ(cloud->tagButtons(), (QList{tags[1], tags[3]}));
}

TEST_F(ComponentsTest, MarqueeRunsOnlyWhileItsTextIsTooLong) {
    const auto label = put<MarqueeLabel>({20, 100, 200, 24});
    label->setText(longSlogan);
    // The strip is the label's band in pixels, two to a point: y 100 becomes 200 and the height of
    // 24 becomes 48.
    const QImage atFirst = UIScreen::mainScreen().picture().copy(0, 200, 750, 48);
    wait(1);
    EXPECT_NE(UIScreen::mainScreen().picture().copy(0, 200, 750, 48), atFirst);
    EXPECT_TRUE(clock.isIdle()); // nobody waits for its end
    label->setText("开卷有益");
    window->layoutIfNeeded();
    EXPECT_FALSE(label->isScrolling());
}

TEST_F(ComponentsTest, CarouselStopsAtItsEndsOrGoesRound) {
    const auto carousel = putCovers({0, 20, 375, 160}, false);
    swipe(200);
    EXPECT_EQ(carousel->offsetForItemAtIndex(0), 0);
    swipe(-300);
    EXPECT_EQ(carousel->offsetForItemAtIndex(4), 0);
    // Ten points across and 140 down: a mainly vertical drag must leave the carousel where it is.
    Finger::drag({187, 30}, {197, 170});
    EXPECT_EQ(carousel->offsetForItemAtIndex(4), 0);

    carousel->wraps = true;
    carousel->reloadData();
    // The middle cover spans about 137 to 237 and its shrunken neighbour 215 to 300. So 230 hits
    // both and must go to the upper one, item 4, while 270 hits only the neighbour, which is item
    // 0 because the carousel now wraps.
    Finger::tap(QPointF(230, 100)); // where the middle cover lies over its neighbour
    Finger::tap(QPointF(270, 100));
    wait(1);
    EXPECT_EQ(heard(), "4 at 0 0 at 1");
    EXPECT_EQ(carousel->currentItemIndex(), 0);
    EXPECT_EQ(carousel->subviews().size(), 5);
}

TEST_F(ComponentsTest, BannerPagesByFingerAndByItself) {
    const auto banner = putBanner({0, 20, 375, 150}, 3, 0);
    connect(banner.get(), &BannerView::itemSelected, this,
            [this](int index) { log += QString::number(index); });
    // From page 0 the first swipe goes back round the end to 2, the next two forward to 0 and 1.
    // The tap after each logs the page, which gives "201".
    for (const double distance : {300, -300, -300}) {
        swipe(distance);
        Finger::tap(banner.get());
    }
    EXPECT_EQ(heard(), "201");

    const auto moving = putBanner({0, 200, 375, 150}, 2, 0.01);
    for (const int page : {1, 0}) {
        const auto hasCome = [&] {
            // Each poll moves the test's clock on, since waiting in real time alone does not
            // advance it. Page 1 and then 0 shows that the banner also goes round by itself.
            clock.advance(0.1);
            return moving->pageControl()->currentPage() == page;
        };
        EXPECT_TRUE(QTest::qWaitFor(hasCome, 60000));
    }
}

TEST_F(ComponentsTest, StandInTheGallery) {
    const auto bar = put<UISearchBar>({0, 20, 375, 44});
    bar->setPlaceholder("搜索我的吧");
    putBanner({0, 64, 375, 150}, 3, 0);
    const auto slogan = put<MarqueeLabel>({15, 226, 345, 24});
    slogan->fadeLength = 10;
    slogan->setTextColor(Look::secondary());
    slogan->setText(longSlogan);
    const auto cloud = put<TagCloudView>({0, 256, 375, 150});
    cloud->setPadding(makeInsets(10, 15, 10, 15));
    cloud->setInteritemSpacing(15);
    cloud->setLineSpacing(12);
    for (const char* text : {"古典文学", "武侠", "科幻", "历史", "诗词歌赋", "推理", "旅行随笔"})
        cloud->addTag(text);
    // A style handed to addTag applies to that one tag, so the picture shows it beside tags in the
    // default style.
    TagStyle own;
    own.backgroundColor = QColor(255, 238, 238);
    own.borderColor = Look::accent();
    own.borderWidth = 1;
    own.deleteMark = UIImage::imageNamed("field_clear");
    cloud->addTag("睡前读物", own);
    putCovers({0, 400, 375, 160}, true);
    // The photograph must wait until no activity is under way, or it could catch the page half
    // loaded.
    EXPECT_TRUE(QTest::qWaitFor([] { return !Activity::isUnderWay(); }, 60000));
    wait(0.5);
    photograph("components");
}
