/*
 * Stores a book whose file lies in a temporary folder and opens the reader on it, leaving the
 * screen and the waiting to the base fixture. shelve() writes the file and inserts the row, show()
 * builds the book from that row, and read() then waits for the pages. The sample texts are made
 * here too, with equally long chapters, so that a test can foresee where a chapter lies.
 */
#include "tests/app/Reader/Shell/ShelvedBook.h"

#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/Finger.h"

#include <QBuffer>

namespace {

const char* const titles[] = {"第一章 春江", "第二章 花月", "第三章 夜航",
                              "第四章 远山", "第五章 归舟", "第六章 故园"};
const std::string sentences = "江水在夜里涨了起来，月亮从海上升起，照着两岸的花林。船上的人都睡了，"
                              "只有他还坐在船头，听着水声，想起很多年以前离开家乡的那个早晨。";

}

ShelvedBook::ShelvedBook() {
    shelved->bookId = "1900";
    shelved->name = "春江夜话";
    shelved->type = ZQEBook::Bought;
    shelved->isNew = 1;
}

std::string ShelvedBook::epub(const std::string& metadata) {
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

std::string ShelvedBook::picture(const QSize& size) {
    QByteArray png;
    // image.save() opens the buffer for writing by itself, so the picture is encoded into png
    // without a file.
    QBuffer buffer(&png);
    QImage image(size, QImage::Format_RGB32);
    image.fill(Qt::red);
    image.save(&buffer, "PNG");
    return png.toStdString();
}

std::string ShelvedBook::text(int chapters) {
    std::string text;
    // titles has six entries, the most that chapters may ask for. Each adds 17 lines, so three
    // make 51.
    for (int chapter = 0; chapter < chapters; ++chapter) {
        text += std::string(titles[chapter]) + '\n';
        for (int i = 0; i < 16; ++i)
            text += sentences + '\n';
    }
    return text;
}

void ShelvedBook::shelve(const std::string& name, const std::string& file) {
    path = QString::fromStdString(folder.write(name, file));
    if (name.ends_with(".txt")) {
        shelved->imported = 1;
        shelved->importType = ZQEBook::Txt;
    }
    // A positive _id means that the row exists. Shelving another file then changes path but not
    // the row, and the next show() opens that file under the same record.
    if (shelved->_id <= 0) ZQDatabaseManager::insertModelWithObject(*shelved);
}

Ref<ZQBaseReaderViewController> ShelvedBook::show(int from) {
    if (path.isEmpty()) shelve();
    const auto book = ZQReadBook::readBookWithEBook(*row());
    book->filePath = path;
    const auto shown = ZQBaseReaderViewController::openReaderWithReadBook(
        book, [](ZQBaseReaderViewController* page) { navigation()->pushViewController(page, false); },
        [](ZQBaseReaderViewController*) { navigation()->popViewController(false); }, from);
    // Assigned before the reader is shown, and null when it is of another class, which read()
    // takes as a failure.
    reader = qobject_cast<ZQReaderViewController*>(shown.get());
    shown->show();
    return shown;
}

void ShelvedBook::read() {
    show();
    ASSERT_TRUE(reader);
    settle();
}

void ShelvedBook::tapBarButton(const Ref<UIButton>& button) {
    // A middle tap would hide bars that are already up, so it is made only while they are hidden.
    if (reader->controls->isHidden()) tap(middle);
    tap(button);
}

// Slowly: in a second.
void ShelvedBook::dragTwoFingers(const QPointF& from, const QPointF& way) {
    constexpr int steps = 30;
    const QPointF apart(30, 0);
    AnimationClock& clock = AnimationClock::shared();
    {
        Finger first, second;
        first.press(from);
        second.press(from + apart);
        // Thirty steps of a thirtieth make the second. From (20, 400) by (150, 0) the first finger
        // moves 5 at a step and ends at x 170, the second at 200.
        for (int step = 1; step <= steps; ++step) {
            clock.advance(1.0 / 30);
            first.moveTo(from + way * step / steps);
            second.moveTo(from + apart + way * step / steps);
        }
    }
    settle();
}

UIAlertView* ShelvedBook::alert() {
    for (UIWindow* window : UIApplication::sharedApplication().windows()) {
        for (const Ref<UIView>& view : window->subviews())
            if (auto* found = qobject_cast<UIAlertView*>(view.get())) return found;
    }
    return nullptr;
}

QPointF ShelvedBook::placeOnSlider(double part) const {
    // part is a share of the width and may exceed 1: 1.04 gives a point 4 percent of the width
    // past the end.
    return slider().convertPointToView({slider().width() * part, slider().height() / 2}, nullptr);
}

QPointF ShelvedBook::thumb() const {
    return slider().convertPointToView(slider().thumbView()->center(), nullptr);
}

QList<Ref<ZQReadDurationModel>> ShelvedBook::durations() const {
    return ZQDatabaseManager::getUsingDBHelper().search<ZQReadDurationModel>(
        Where("productId = ?", shelved->bookId));
}
