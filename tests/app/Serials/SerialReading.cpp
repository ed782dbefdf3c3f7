#include "tests/app/Serials/SerialReading.h"

#include "app/Search/Cells/SearchBookCell.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/Services/StoreBooks/EbookModelViewModel.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/Finger.h"
#include "standin/wallet/Wallet.h"

#include <QDirIterator>

void SerialReading::signInWith(qint64 amount) {
    standin::takeBells(seller.world(), me, bells(), "test");
    standin::giveBells(seller.world(), me, standin::Bell::Gold, amount, "test");
    signInAs(me);
}

qint64 SerialReading::bells() { return standin::bellsOf(seller.world(), me).total(); }

void SerialReading::listOnlyFirst(const int& chapters) {
    // The reference is read at each answer, so the number must outlive the requests and may not
    // exceed the first volume's chapters. Answers without contents pass unchanged. Qt's JSON
    // values are copies, so each changed level is put back into the one above.
    seller.distort = [&chapters](QJsonObject& answer) {
        QJsonObject data = answer["data"].toObject();
        if (!data.contains("contents")) return;
        QJsonObject volume = data["contents"].toArray()[0].toObject();
        QJsonArray list;
        for (int index = 0; index < chapters; ++index)
            list << volume["chapterList"].toArray()[index];
        volume["chapterList"] = list;
        data["contents"] = QJsonArray{volume};
        answer["data"] = data;
    };
}

void SerialReading::openFromStore(qint64 book) {
    const QString title = seller.world().get("books", book).text("title");
    open("sb://BookStore");
    tap("搜索");
    type(title);
    press(Qt::Key_Return);
    tap(&first<SearchBookCell>());
    tap(isInSight("试读") ? "试读" : "阅读");
}

void SerialReading::openFromCloud(const QString& title) {
    open("sb://BookShelf");
    tap("添加图书");
    tap("云书架");
    tap(title); // takes it onto the shelf
    if (isInSight("菜单")) tap(title);
}

void SerialReading::openFromShelf(const QString& title) {
    launch();
    tap(title);
}

void SerialReading::openUnshelved(qint64 book) {
    const QString id = QString::number(book);
    const auto details = ended(EbookModelViewModel::load(id, id)).result();
    // Opens the book without a tap, so the wait for the screen to come to rest has to be made by
    // hand.
    openBook(details->ebookForDownload(false, false), navigation()->topViewController());
    settle();
}

namespace {
// An empty list of names matches every file. Hidden files are included, so leftovers with a
// leading dot are found too.
QDirIterator filesIn(qint64 book, const QStringList& names) {
    return QDirIterator(ZQSandbox::zqCorporationBooksDirectory() + '/' + QString::number(book), names,
                        QDir::Files | QDir::Hidden, QDirIterator::Subdirectories);
}
}

QStringList SerialReading::files(qint64 book) {
    QStringList names;
    for (QDirIterator files = filesIn(book, {}); files.hasNext();)
        names << files.nextFileInfo().fileName();
    // The iterator promises no order; sorting lets two lists be compared as a whole.
    names.sort();
    return names;
}

void SerialReading::removeFiles(qint64 book, const QStringList& names) {
    for (QDirIterator files = filesIn(book, names); files.hasNext();)
        QFile::remove(files.next());
}

QString SerialReading::chapterFile(qint64 book, int place, const QString& suffix) {
    return QString("%1_%2.%3").arg(book).arg(standin::chapterIdOf(book, place)).arg(suffix);
}

void SerialReading::moveTwoFingers(const QPointF& from, const QPointF& way, double gapBefore,
                                   double gapAfter) {
    {
        // Both fingers keep to the line through their common middle. With a gap going from 100 to
        // 200, step 30 has 150, so each is 75 from the middle. The clock advances before each move
        // to give the gesture a speed, and the fingers end with this block, before settle().
        Finger left, right;
        left.press(from - QPointF(gapBefore / 2, 0));
        right.press(from + QPointF(gapBefore / 2, 0));
        for (int step = 1; step <= 60; ++step) {
            AnimationClock::shared().advance(0.01);
            const QPointF halfGap(std::lerp(gapBefore, gapAfter, step / 60.0) / 2, 0);
            left.moveTo(from + way * step / 60 - halfGap);
            right.moveTo(from + way * step / 60 + halfGap);
        }
    }
    settle();
}

void SerialReading::tapInBars(const Target& button) {
    if (!isInSight("目录")) tap(window()->bounds().center());
    tap(button);
}

void SerialReading::chooseChapter(const QString& title) {
    tapInBars("目录");
    tap(title);
}

void SerialReading::turnToChapterEnd() {
    const auto pagesLeft = [] {
        const ZQBookPage& page = *novel().currentPageView()->page();
        return page.outline->pageCount - page.pageNumber - 1;
    };
    // The count is taken once, before the first tap. Page numbers start at 0: on page 0 of 6 it
    // makes five taps, on the last page none.
    for (int left = pagesLeft(); left > 0; --left)
        tap(rightSide);
}

std::pair<int, int> SerialReading::comicPlace() {
    const ZQCartoonPageView* view = comic().currentPageView();
    // Places count from 1, so (0, 0) can only mean that no page is in view.
    return view ? std::pair(view->imageInfo().outlineIndex + 1, view->imageInfo().pageIndex + 1)
                : std::pair(0, 0);
}

void SerialReading::pullToEnd(const QPointF& way) {
    UIScrollView& strip = *grid().scrollView();
    // One of the two coordinates is expected to be 0, so the sum tells the direction for both
    // layouts: up or left starts from the far end, down or right from the beginning.
    strip.setContentOffset(way.x() + way.y() < 0 ? strip.maximumContentOffset() : QPointF());
    drag(middle, way);
}
