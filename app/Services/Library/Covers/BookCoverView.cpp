#include "app/Services/Library/Covers/BookCoverView.h"

#include "app/Services/Library/Covers/ImportedBookCover.h"
#include "app/Services/Library/Covers/TitleCover.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/Import/BookImport.h"
#include "app/ZQFramework/Category/NSString/Path.h"
#include "app/ZQFramework/Category/ZQBookCover.h"
#include "platform/core/Classes.h"
#include "platform/ui/drawing/ImageMap.h"

#include <QLinearGradient>

REGISTER_CLASS(BookCoverView)

namespace {
constexpr double widestCover = 0.85; // of its height; what is wider would lose too much by filling out
constexpr double foldWidth = 8;

// The import centres a cover on a clear ground of fixed proportions.
UIImage withoutClearMargins(const UIImage& image) {
    if (image.scale() != 1) return image; // a drawing of ours
    const QImage pixels = image.pixels();
    const QPoint middle = pixels.rect().center();
    // The middle pixel must not be clear: the four scans below run towards it and have nothing
    // else to stop them.
    if (pixels.isNull() || qAlpha(pixels.pixel(middle)) == 0) return image;
    const auto isClear = [&](int x, int y) { return qAlpha(pixels.pixel(x, y)) == 0; };
    // Only the middle row and column are scanned. With columns 0 to 9 clear in the middle row,
    // left ends at 10; clear corners of a rounded cover stay.
    QRect area = pixels.rect();
    while (isClear(area.left(), middle.y()))
        area.adjust(1, 0, 0, 0);
    while (isClear(area.right(), middle.y()))
        area.adjust(0, 0, -1, 0);
    while (isClear(middle.x(), area.top()))
        area.adjust(0, 1, 0, 0);
    while (isClear(middle.x(), area.bottom()))
        area.adjust(0, 0, 0, -1);
    return area == pixels.rect() ? image : UIImage(pixels.copy(area));
}
}

UIImage BookCoverView::coverOfPresetBook(const ZQEBook& book) {
    const QString name = fileName(book.cover);
    // A name that the image map lacks gets a drawn cover instead.
    const bool hasCover = ImageMap::shared().contains(name);
    return hasCover ? UIImage::imageNamed(name) : titleCover(book.name, book.author);
}

void BookCoverView::showBook(const ZQEBook& book) {
    // A view may be used again for another book, and a late cover of the former one would replace
    // the new picture.
    cancelImportedBookCover(this);
    if (book.imported) return showImportedBook(book);
    if (book.importType == ZQEBook::Preset) return setImage(coverOfPresetBook(book));
    const QString address = book.cover.isEmpty()
                                ? ZQBookCover::ebookCoverURLStringForBookShelfWithProductID(book.bookId)
                                : book.cover;
    setImageWithURL(address, titleCover(book.name, book.author));
}

void BookCoverView::showImportedBook(const ZQEBook& book) {
    // The file's extension takes the author's place at the foot, as in "PDF".
    const UIImage plain = titleCover(book.name, ext(book.importPath).toUpper());
    if (book.importType == ZQEBook::Pdf)
        return setImageWithPDFBookName(this, book.importPath, coverSize, plain);
    if (book.importType == ZQEBook::Epub &&
        ZQSandboxHelper::epubHasOwnCover(ZQBookFileManager::filePathOfEBook(book)))
        return setImageWithEpubBookName(this, book.importPath, coverSize, plain);
    setImage(plain);
}

void BookCoverView::setImage(const UIImage& image) {
    const UIImage cover = withoutClearMargins(image);
    // Judged after trimming, as margins would distort the proportions. At a height of 140 the
    // limit is 119: a cover 98 wide fills the view, one 125 wide is shown whole.
    setContentMode(cover.size().width() > cover.size().height() * widestCover ? ScaleAspectFit
                                                                              : ScaleAspectFill);
    UIImageView::setImage(cover);
}

void BookCoverView::drawRect(QPainter& painter, const QRectF& rect) {
    // The picture comes first, so that the fold lies on top of it. The last stop is fully clear,
    // which lets the fold fade out without an edge.
    UIImageView::drawRect(painter, rect);
    QLinearGradient fold(0, 0, foldWidth, 0);
    fold.setStops({{0, QColor(0, 0, 0, 36)},
                   {0.2, QColor(255, 255, 255, 50)},
                   {0.5, QColor(0, 0, 0, 40)},
                   {0.7, QColor(255, 255, 255, 30)},
                   {1, QColor(255, 255, 255, 0)}});
    painter.fillRect(QRectF(0, 0, foldWidth, height()), fold);
}

#include "moc_BookCoverView.cpp"
