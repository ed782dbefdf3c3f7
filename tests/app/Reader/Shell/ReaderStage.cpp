/*
 * Builds a window whose root screen plays the shelf, stores a book and its file, and opens the
 * reader on it with simulated fingers. The constructor clears the settings and makes animations
 * finish at once; the destructor reverses this and deletes the rows. The way goes through
 * shelve(), show() and settle(), which read() joins, and the touches end in settle() so that a
 * test looks at a screen at rest.
 */
#include "tests/app/Reader/Shell/ReaderStage.h"

#include "app/Reader/Pages/ZQRenderOperation.h"
#include "platform/ui/animation/AnimationClock.h"

namespace {

const char* const titles[] = {"第一章 春江", "第二章 花月", "第三章 夜航",
                              "第四章 远山", "第五章 归舟", "第六章 故园"};
const std::string sentences = "江水在夜里涨了起来，月亮从海上升起，照着两岸的花林。船上的人都睡了，"
                              "只有他还坐在船头，听着水声，想起很多年以前离开家乡的那个早晨。";

void forgetSettings() {
    for (const char* key : {"ReaderBrightness", "ReaderBrightnessNight", "ReaderSystemBrightness",
                            "ReaderBackgroundIndex", "ReaderBackgroundIndexNight", "ReaderNightMode",
                            "ReaderFontScaleIndex", "ReaderLineSpacingIndex", "ReaderPageFlipAnimation",
                            "ReaderPageFlipArea", "IsBig5EncodingEnabled", "AlreadyShowDownloadFontTip"})
        UserDefaults::standard().remove(key);
}

}

ReaderStage::ReaderStage() {
    forgetSettings();
    AnimationClock::shared().setFinishesAtOnce(true);
    navigation->setViewControllers({make<UIViewController>()});
    window->setRootViewController(navigation);
    window->makeKeyAndVisible();
    // A fresh id for each stage keeps durations(), which searches by it, from finding the reading
    // times of another test.
    shelved->bookId = QUuid::createUuid().toString(QUuid::Id128);
    shelved->name = "春江夜话";
    shelved->type = ZQEBook::Bought;
    shelved->isNew = 1;
}

// Takes the screens down from the top: the alert, then what is presented, then the pushed pages.
// The rows go after the screen has settled. durations() still works once the book's row is gone,
// because it searches by the id held in shelved.
ReaderStage::~ReaderStage() {
    if (UIAlertView* open = alert()) open->dismissWithClickedButtonIndex(0, false);
    navigation->dismissViewController(false);
    navigation->popToRootViewController(false);
    UIScreen::mainScreen().settle();
    AnimationClock::shared().setFinishesAtOnce(false);
    ZQDatabaseManager::deleteModelWithObject(*shelved);
    for (const auto& duration : durations())
        ZQDatabaseManager::deleteModelWithObject(*duration);
    ZQKernel::setDefaultPageStyle(nullptr);
    ZQKernel::setBig5EncodingEnabled(false);
    forgetSettings();
}

std::string ReaderStage::epub(const std::string& metadata) {
    engine::test::EpubBuilder book;
    std::string contents;
    for (int chapter = 0; chapter < 6; ++chapter) {
        const std::string file = std::to_string(chapter) + ".xhtml", title = titles[chapter];
        std::string body = "<h2>" + title + "</h2>";
        for (int i = 0; i < 16; ++i)
            body += "<p>" + sentences + "</p>";
        book.page(file, body);
        contents += "<navPoint><navLabel><text>" + title + "</text></navLabel><content src='" + file +
                    "'/></navPoint>";
    }
    return book.metadata(metadata).navigation(contents).archive();
}

// A chapter has 17 lines, its title and 16 of text, so the default of three gives 51. chapters
// must not exceed the six entries of titles; zero gives an empty text.
std::string ReaderStage::text(int chapters) {
    std::string text;
    for (int chapter = 0; chapter < chapters; ++chapter) {
        text += std::string(titles[chapter]) + '\n';
        for (int i = 0; i < 16; ++i)
            text += sentences + '\n';
    }
    return text;
}

void ReaderStage::shelve(const std::string& name, const std::string& file) {
    path = QString::fromStdString(folder.write(name, file));
    if (name.ends_with(".txt")) {
        shelved->imported = 1;
        shelved->importType = ZQEBook::Txt;
    }
    // Inserted once. When _id is already positive a later call changes path but not the row, so
    // fields of shelved have to be set before the first call.
    if (shelved->_id <= 0) ZQDatabaseManager::insertModelWithObject(*shelved);
}

Ref<ZQBaseReaderViewController> ReaderStage::show(int from) {
    if (path.isEmpty()) shelve();
    // Built from the stored row and not from shelved, so that the progress saved by an earlier
    // reading is found again.
    const auto book = ZQReadBook::readBookWithEBook(*row());
    book->filePath = path;
    const auto shown = ZQBaseReaderViewController::openReaderWithReadBook(
        book, [this](ZQBaseReaderViewController* page) { navigation->pushViewController(page, false); },
        [this](ZQBaseReaderViewController*) { navigation->popViewController(false); }, from);
    // Null when another kind of reader was opened; read() asserts on it, while show() still
    // returns that reader.
    reader = qobject_cast<ZQReaderViewController*>(shown.get());
    shown->show();
    return shown;
}

void ReaderStage::read() {
    show();
    ASSERT_TRUE(reader);
    settle();
}

void ReaderStage::settle() {
    // Without a reader, or with a book that failed to open, there is nothing to wait for; this is
    // asked first because slider() and content() need the reader. Otherwise the render queue must
    // be empty, the slider visible, scrolling over and the loaded pages drawn.
    const auto isReady = [this] {
        if (!reader || reader->openBookFailed()) return true;
        const auto isDrawn = [](const Ref<ZQPageView>& view) {
            return PageRenderer::isPageViewLoaded(view.get());
        };
        return ZQRenderOperation::workingQueue().operations().isEmpty() && !slider().isHidden() &&
               !content().contentView()->isScrolling() &&
               std::ranges::all_of(content().loadedPageViews(), isDrawn);
    };
    UIScreen::mainScreen().settle(0.2);
    ASSERT_TRUE(waitUntil(isReady, 30000));
    QCoreApplication::processEvents(); // the last render hands its picture over
    ASSERT_TRUE(UIScreen::mainScreen().settle(30));
}

void ReaderStage::tap(const QPointF& point) {
    Finger::tap(point);
    settle();
}

void ReaderStage::tap(const Ref<UIView>& view) {
    Finger::tap(view.get());
    settle();
}

// The bars are called only when hidden, because a middle tap would send visible ones away.
void ReaderStage::tapBarButton(const Ref<UIButton>& button) {
    if (reader->controls->isHidden()) tap(middle);
    tap(button);
}

// Slowly, and by a clock that stands still in between, so that the speed is the same on every machine.
void ReaderStage::dragTwoFingers(const QPointF& from, const QPointF& way) {
    constexpr int steps = 30;
    const QPointF apart(30, 0);
    AnimationClock& clock = AnimationClock::shared();
    clock.setManual(true);
    {
        // The block ends the life of both fingers before the clock moves on. Its 30 steps take one
        // second by the clock, and the last lands on from + way; a way of 250 is about 8.3 a step.
        Finger first, second;
        first.press(from);
        second.press(from + apart);
        for (int step = 1; step <= steps; ++step) {
            clock.advance(1.0 / 30);
            first.moveTo(from + way * step / steps);
            second.moveTo(from + apart + way * step / steps);
        }
    }
    clock.advance(1);
    clock.setManual(false);
    settle();
}

UIAlertView* ReaderStage::alert() {
    for (UIWindow* window : UIApplication::sharedApplication().windows()) {
        for (const Ref<UIView>& view : window->subviews())
            if (auto* found = qobject_cast<UIAlertView*>(view.get())) return found;
    }
    return nullptr;
}

QPointF ReaderStage::placeOnSlider(double part) const {
    return slider().convertPointToView({slider().width() * part, slider().height() / 2}, nullptr);
}

QPointF ReaderStage::thumb() const {
    return slider().convertPointToView(slider().thumbView()->center(), nullptr);
}

QList<QVariantMap> ReaderStage::clicks(const QString& action) const {
    QList<QVariantMap> found;
    // Skips the clicks stored before this stage began. Content that is no JSON object becomes an
    // empty map and matches no action.
    for (const Ref<ZQClick>& click : ZQDatabaseManager::getAllZQClick().mid(earlierClicks)) {
        const QVariantMap values =
            QJsonDocument::fromJson(click->ZQClickContent.toUtf8()).toVariant().toMap();
        if (values["action"] == action) found << values;
    }
    return found;
}

QList<Ref<ZQReadDurationModel>> ReaderStage::durations() const {
    return ZQDatabaseManager::getUsingDBHelper().search<ZQReadDurationModel>(
        Where("productId = ?", shelved->bookId));
}

QColor ReaderStage::colorAt(const QPoint& point) {
    // The picture has two pixels to a point, so (10, 20) is read at pixel (20, 40).
    return UIScreen::mainScreen().picture().pixelColor(point * 2);
}

void ReaderStage::draw(const QString& name) {
    const QString file = QCoreApplication::applicationDirPath() + "/reader-" + name + ".png";
    EXPECT_TRUE(UIScreen::mainScreen().picture().save(file));
}
