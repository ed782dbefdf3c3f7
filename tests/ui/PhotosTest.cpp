/*
 * Runs the photo album, the two pickers, the crop view and the browser against a temporary home
 * folder. The fixture is the delegate of the picker, the crop view and the browser, and gathers
 * what they hand over in images and log. Movements follow the manual clock, but reading and saving
 * photos takes real time, so tests wait for it with qWaitFor before they go on. Taps go to fixed
 * places on the screen and depend on the layout of the album grid.
 */
#include "tests/ui/Pages.h"

#include "platform/core/Activity.h"
#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"
#include "platform/core/network/MissedPictures.h"
#include "platform/ui/photos/CropViewController.h"
#include "platform/ui/photos/MultiplePhotoPicker.h"
#include "platform/ui/photos/PhotoAlbum.h"
#include "platform/ui/photos/PhotoBrowser.h"
#include "platform/ui/photos/SamplePhotos.h"
#include "platform/ui/photos/UIImagePickerController.h"
#include "platform/ui/photos/ZoomingPhotoView.h"

#include <QDir>
#include <QPainter>
#include <QTemporaryDir>
#include <QTest>

namespace {
class PhotosTest : public Phone,
                   public QObject,
                   public UIImagePickerControllerDelegate,
                   public CropViewControllerDelegate,
                   public PhotoBrowserDelegate {
protected:
    PhotosTest() {
        // The home has to change before anything asks for photos, or the album would work in the
        // home that was set before.
        Sandbox::setHome(home.path());
        show(page);
    }
    // Runs before the members are destroyed, so the old home is back before the temporary folder
    // is removed.
    ~PhotosTest() override { Sandbox::setHome(homeBefore); }

    void imagePickerControllerDidFinishPicking(UIImagePickerController*, const UIImage& image) override {
        images << image;
    }
    void cropViewControllerDidCrop(CropViewController*, const UIImage& image, const QRectF&) override {
        images << image;
    }
    UIImage photoBrowserPlaceholderImage(PhotoBrowser*, int index) override {
        return SamplePhotos::draw(index);
    }
    QString photoBrowserHighQualityImageURL(PhotoBrowser*, int index) override {
        // value() gives an empty string for an index beyond the list, so a test need not fill in
        // addresses.
        return addresses.value(index);
    }
    void photoBrowserWillDismiss(PhotoBrowser* browser) override {
        log += QString("closes on %1").arg(browser->currentImageIndex);
    }

    void present(const Ref<UIViewController>& controller) {
        page->presentViewController(controller, false);
        UIScreen::mainScreen().settle();
        // The manual clock does not hurry work that runs in real time. Events are handled here
        // until no activity is under way, for a minute at most, and then the clock moves on so
        // that the results can be laid out.
        EXPECT_TRUE(QTest::qWaitFor([] { return !Activity::isUnderWay(); }, 60000));
        wait(0.1);
    }
    void tap(const QPointF& point) {
        Finger::tap(point);
        wait(0.6);
    }
    // Three photos to a row, 126 points apart. Index 4 is in column 1 of row 1, at 62 + 126 = 188
    // and 128 + 126 = 254.
    void tapPhoto(int index) { tap({62 + 126.0 * (index % 3), 128 + 126.0 * (index / 3)}); }
    void tapDone() { tap({345, 42}); }

    // Read while the members are built, before the constructor sets the new home.
    QString homeBefore = Sandbox::home();
    QTemporaryDir home;
    Ref<Page> page = make<Page>("a");
    QList<UIImage> images;
    QStringList addresses;
};

// The two colours tell which half a crop was taken from, and the shape of two to one makes the
// expected sizes easy to derive.
UIImage redAndBlue() { // side by side
    return UIImage::draw(
        {670, 335},
        [](QPainter& painter) {
            painter.fillRect(0, 0, 335, 335, Qt::red);
            painter.fillRect(335, 0, 335, 335, Qt::blue);
        },
        1);
}
}

TEST_F(PhotosTest, AlbumBeginsWithSamplesOnceAndTakesNewPhotos) {
    ASSERT_EQ(PhotoAlbum::photoPaths().size(), SamplePhotos::count());
    // The loop runs over a list of paths taken beforehand, so removing the files does not disturb
    // it. The emptied album must not fill itself with samples again, which is why one photo is
    // expected after saving.
    for (const QString& path : PhotoAlbum::photoPaths())
        QFile::remove(path);
    bool isSaved = false;
    PhotoAlbum::save(redAndBlue()).then(page.get(), [&](const Nothing&) { isSaved = true; });
    ASSERT_TRUE(QTest::qWaitFor([&] { return isSaved; }, 60000));
    ASSERT_EQ(PhotoAlbum::photoPaths().size(), 1);
    // The longer side is brought down to 100, and 335 / 670 of that is 50.
    EXPECT_EQ(PhotoAlbum::imageAt(PhotoAlbum::photoPaths()[0], 100).size(), QSizeF(100, 50));
}

TEST_F(PhotosTest, PickerHandsOverThePhotoButNoBrokenFile) {
    Files::writeAtomically(home.filePath("Photos/a.jpg"), "no picture");
    EXPECT_TRUE(redAndBlue().pixels().save(home.filePath("Photos/b.webp")));
    const auto picker = make<UIImagePickerController>();
    picker->delegate = static_cast<PhotosTest*>(this);
    present(picker);
    // Two taps bring one image, since the file without picture data hands over nothing.
    tapPhoto(0);
    tapPhoto(1);
    ASSERT_EQ(images.size(), 1);
    EXPECT_EQ(images[0].size(), QSizeF(670, 335));
    tap({30, 42});
    EXPECT_FALSE(page->presentedViewController());
}

TEST_F(PhotosTest, SeveralPhotosComeInTheOrderOfChoosingUpToTheLimit) {
    present(
        make<MultiplePhotoPicker>(3, page.get(), [this](const QList<UIImage>& picked) { images = picked; }));
    // The second tap on 1 takes it out again and makes room for 6, so the choice is 4, 0, 6. With
    // three chosen, the later tap on 2 changes nothing.
    for (const int index : {4, 1, 0, 1, 6})
        tapPhoto(index);
    photograph("album");
    tapPhoto(2);
    tapDone();
    ASSERT_TRUE(QTest::qWaitFor([this] { return !images.isEmpty(); }, 60000));
    EXPECT_FALSE(page->presentedViewController());
    const QStringList paths = PhotoAlbum::photoPaths();
    ASSERT_EQ(images.size(), 3);
    // Compares pixel by pixel in the order of choosing. Sorting by place in the album would give
    // 0, 4, 6 and fail.
    for (int place = 0; const int index : {4, 0, 6})
        EXPECT_TRUE(images[place++].pixels() == PhotoAlbum::imageAt(paths[index]).pixels()) << index;
}

TEST_F(PhotosTest, CropFrameKeepsItsShapeAndStaysOnThePicture) {
    const auto crop = make<CropViewController>(redAndBlue(), CropViewController::square);
    crop->delegate = static_cast<PhotosTest*>(this);
    present(crop);
    CropView* view = crop->cropView();
    const auto drag = [&](const QPointF& from, const QPointF& step) {
        // The frame is given in the coordinates of the crop view, but a finger needs those of the
        // window.
        const QPointF start = view->convertPointToView(from, nullptr);
        Finger::drag(start, start + step);
    };
    // The frame is as high as the picture, so the 40 points downwards have no effect. To the right
    // it stops at 670 - 335 = 335.
    drag(view->cropFrame().center(), {180, 40});
    EXPECT_EQ(view->cropRect(), QRectF(335, 0, 335, 335));
    // The opposite corner stays at 670, 335. Left and top both move by 80, and the square shrinks
    // from 335 to 255.
    drag(view->cropFrame().topLeft(), {60, 20});
    EXPECT_EQ(view->cropRect(), QRectF(415, 80, 255, 255));
    tapDone();
    ASSERT_EQ(images.size(), 1);
    EXPECT_EQ(images[0].size(), QSizeF(255, 255));
    EXPECT_EQ(images[0].pixels().pixelColor(0, 0), QColor(Qt::blue));
    EXPECT_EQ(images[0].pixels().pixelColor(254, 254), QColor(Qt::blue));
    // Growing ends at the upper edge of the picture. The height of 335 is used up there, and the
    // square may not become wider than that.
    drag(view->cropFrame().topLeft(), {-200, -200});
    EXPECT_EQ(view->cropRect(), QRectF(335, 0, 335, 335));

    page->dismissViewController(false);
    present(make<CropViewController>(SamplePhotos::draw(4), CropViewController::square));
    photograph("crop");
}

TEST_F(PhotosTest, BrowserPagesZoomsAndClosesOnThePictureInSight) {
    addresses = {"", "", "http://127.0.0.1:1/large.png"};
    // The address has no server behind it, so the large picture can come from the cache alone.
    ImageCache::shared().store(redAndBlue().pngData(), addresses[2]);
    Ref<PhotoBrowser> made = make<PhotoBrowser>();
    const QPointer<PhotoBrowser> browser(made.get());
    browser->delegate = static_cast<PhotosTest*>(this);
    browser->imageCount = 3;
    browser->imageRect = {20, 100, 80, 80};
    // The exchange gives up the only Ref of the test once show() has returned. From then on the
    // browser has to be kept by being shown, and the QPointer can tell at the end that it is gone.
    std::exchange(made, nullptr)->show();
    wait(0.5);
    photograph("browser");
    // One flick more than is needed to get from the first picture to the last, so the browser must
    // also stay on index 2 when there is nothing further.
    for (int turn = 0; turn < 3; turn++) {
        Finger::flick({300, 330}, {100, 330});
        wait(1);
    }
    EXPECT_EQ(browser->currentImageIndex, 2);
    UIView* picture = browser->currentImageView();
    // The large picture is twice as wide as high and fills the width of 375, which gives 187.5.
    // Until it has replaced the placeholder, the height is a different one.
    ASSERT_TRUE(QTest::qWaitFor([&] { return picture->height() == 187.5; }, 60000));

    // No time passes between this tap and the next, so they count as a double tap. It doubles the
    // width to 750 and must not close the browser, as a single tap does.
    Finger::tap(QPointF(187, 333));
    tap({187, 333});
    wait(1);
    const QRectF zoomed = picture->convertRectToView(picture->bounds(), nullptr);
    EXPECT_NEAR(zoomed.width(), 750, 1);
    EXPECT_NEAR(zoomed.center().y(), 333.5, 1);
    EXPECT_EQ(heard(), "");
    tap({187, 333});
    wait(1);
    EXPECT_EQ(heard(), "closes on 2");
    EXPECT_FALSE(browser);
}

TEST_F(PhotosTest, APictureThatComesAfterAllTakesThePlaceOfItsFailure) {
    const QString address = "http://127.0.0.1:1/late.png";
    const auto view = make<ZoomingPhotoView>(QRectF(0, 0, 375, 667));
    // The view shows its failure with a label, so any label among its subviews counts as one.
    const auto saysThatItFailed = [&] {
        return std::ranges::any_of(view->subviews(),
                                   [](const auto& part) { return qobject_cast<UILabel*>(part.get()); });
    };
    view->load(address, {});
    EXPECT_TRUE(QTest::qWaitFor([&] { return saysThatItFailed(); }, 60000));
    ImageCache::shared().store(redAndBlue().pngData(), address);
    // The first attempt failed because nothing answers at the address. The picture is now in the
    // cache, and the news that the network is back makes the view load it again without being
    // asked by the test.
    MissedPictures::networkDidReturn();
    EXPECT_TRUE(QTest::qWaitFor([&] { return !view->imageView()->image().isNull(); }, 60000));
    EXPECT_FALSE(saysThatItFailed());
}
