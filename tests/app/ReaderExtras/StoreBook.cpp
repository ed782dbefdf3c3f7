/*
 * Prepares books for the reader tests and finds the places to tap. shelve signs lin in, writes the
 * shelf entry and the book's file directly, without a purchase or download; read opens such a book
 * by tapping its title, and readIllustrated goes on to a chapter. The remaining helpers work on
 * the open reader: they reach the ending, call the bars, and search the page for something that
 * can be clicked.
 */
#include "tests/app/ReaderExtras/StoreBook.h"

#include "app/Common/ZQGlobal.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "platform/core/Files.h"
#include "platform/ui/UICollectionViewCell.h"
#include "standin/books/BookFiles.h"
#include "standin/books/Books.h"

#include <QDir>

void StoreBook::shelve(const QString& title, int type) {
    using namespace standin;
    signInAs(People::lin);
    const Row row = seller.world().get("books", bookTitled(seller.world(), title));
    const auto book = ZQEBook::buildEbook();
    book->bookId = book->saleId = row.text("id");
    book->name = title;
    book->author = row.text("author");
    book->type = type;
    ZQShelfInterface::addBookToBookShelf(*book);
    book->downloadState = ZQEBook::Downloaded;
    book->downloadProgress = 1;
    ZQShelfInterface::updateLocalEBook(*book);
    const QString path = ZQBookFileManager::filePathOfEBook(*book);
    QDir().mkpath(QFileInfo(path).path());
    // The file goes where the app looks for it, so its folder must exist first. Just a trial gets
    // the shortened text; books of other types get the whole.
    Files::writeAtomically(path, bookFile(row, type == ZQEBook::Trial ? Extent::Trial : Extent::Whole));
    ZQGlobal::setHasShowUserCenterGuide(true);
    // Leaving the tab and returning lets the shelf show the entry that was written behind its
    // back.
    tap("我的");
    tap("书架");
}

void StoreBook::read(const QString& title, int type) {
    shelve(title, type);
    tap(title);
    reader();
}

void StoreBook::readIllustrated(const QString& chapter) {
    read("陶庵梦忆");
    // Chapters are matched by the start of their title. If none matches, the book stays where it
    // was opened.
    for (const Ref<ZQOutline>& entry : content().kernel()->chapters())
        if (entry->text.startsWith(chapter)) content().gotoPageWithOutline(entry);
    settle();
}

// This book needs no shelve, since the shelf has it from the start.
void StoreBook::readPreset() {
    signInAs(standin::People::lin);
    tap("唐诗三百首");
    reader();
}

void StoreBook::readToTheEnd() {
    content().gotoProgress(1);
    settle();
    // Progress 1 is the last page of the text; one more turn leads to the ending page. Its heading
    // appears even if the books below it can't be loaded, so this works with the server stopped.
    tap(rightSide);
    see("小伙伴还在买");
}

ReaderControls& StoreBook::callBars() {
    // Bars that are already shown are left alone, so callers need not know their state.
    if (reader().controls->isHidden()) tap(QPointF(middle.x(), 20));
    return *reader().controls;
}

// Tries a grid of points 5 apart and returns the centre of the rectangle round those that match.
// Matches from x 100 to 140 and y 200 to 210 give 41 by 11 points and the centre (120.5, 205.5).
// The page should hold one such place: with two, the centre could fall between them. Without a
// match the test gives up.
QPointF StoreBook::placeOf(const std::function<bool(const ZQClickResult&)>& isWanted) {
    QRectF area;
    const ZQBookPage& shown = page();
    ZQEpubKernel& kernel = *content().epubKernel();
    std::optional<ZQClickResult> picture; // each click on it would decode it again
    for (int y = 30; y < 640; y += 5) {
        for (int x = 20; x < 360; x += 5) {
            const QPointF point(x, y);
            const auto click =
                picture && picture->bounds.contains(point) ? picture : kernel.clickOnPage(shown, point);
            if (click && !click->images.isEmpty()) picture = click;
            if (click && isWanted(*click)) area |= QRectF(x, y, 1, 1);
        }
    }
    if (area.isEmpty()) giveUp("The page has no such place");
    return area.center();
}

QPointF StoreBook::placeOf(engine::ClickType type) {
    return placeOf([type](const ZQClickResult& click) { return click.type == type; });
}

QPointF StoreBook::placeOf(engine::LinkType type) {
    return placeOf([type](const ZQClickResult& click) { return click.AType == type; });
}

// Takes the first pictures of the album, which must hold at least that many.
void StoreBook::pickPhotos(int count) {
    tap("相册");
    for (int i = 0; i < count; ++i)
        tap(all<UICollectionViewCell>().at(i));
    tap("完成");
}
