/*
 * Shows a book's cover with the state of its download, and decides what a tap does. bindEBook
 * reads the state from the book's row and, where a download is under way, takes its handler from
 * ZQShelfInterface. setDownloadHandler listens to that handler and passes each change to
 * updateDownloadState, which sets the views. handleTap starts, pauses or resumes through the shelf
 * and then binds again, so that the cell follows the new state.
 */
#include "app/Shared/Books/ZQCloudShelfBookCell.h"

#include "app/Services/Library/Download/ZQDownloadHandler.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/BookTap.h"
#include "platform/core/Classes.h"
#include "platform/ui/input/DoubleTap.h"

REGISTER_CLASS(ZQCloudShelfBookCell)

ZQCloudShelfBookCell::ZQCloudShelfBookCell() = default;
ZQCloudShelfBookCell::~ZQCloudShelfBookCell() = default;

void ZQCloudShelfBookCell::showBook(const QString& title, const QString& coverAddress) {
    nameLabel->setText(title);
    coverView->accessibilityLabel = title;
    coverView->setImageWithURL(coverAddress, UIImage::imageNamed(placeholderCover));
}

void ZQCloudShelfBookCell::bindEBook(const Ref<ZQEBook>& row) {
    // Set before showNoDownload, which looks at it to decide whether the download button shows.
    // That call also lets go of the previous book's handler.
    book = row;
    showNoDownload();
    if (!row) return;
    if (!mustComeFirst(*row)) return updateDownloadState(ZQDownloadHandler::Finished);
    // Set before the paused state is applied, so a paused book keeps its part of the ring.
    downloadProgressView->setCurrentProgress(row->downloadProgress);
    if (row->downloadState == ZQEBook::Paused) return updateDownloadState(ZQDownloadHandler::Stopped);
    setDownloadHandler(ZQShelfInterface::downloadBookWithEbook(row));
}

void ZQCloudShelfBookCell::handleTap(const Ref<ZQEBook>& row, const Maker& make, const Opener& open) {
    if (row && !mustComeFirst(*row)) return open(row);
    // The first tap of a double tap has already acted; a second would turn its effect round, such
    // as pausing what just began. Opening, above, is not held back.
    if (isSecondOfDoubleTap) return;
    const Ref<ZQEBook> tapped = row ? row : make();
    if (!tapped) return;
    // The caller has no row, yet the shelf may already know the book and be fetching all of it.
    // Then that download is paused or resumed instead of a new one being started.
    const auto sample = row ? nullptr : ZQShelfInterface::eBookFromShelf(tapped->bookId);
    if (sample && ZQShelfInterface::isWholeBookComing(*sample)) {
        if (!handler) return bindEBook(tapped); // begun elsewhere, it shows from now on
        fetchOrPause(sample);
        return bindEBook(nullptr); // a row only once it is here
    }
    if (row)
        fetchOrPause(row);
    else if (tapped->isSerial())
        ZQShelfInterface::addNovelBookToBookShelf(*tapped);
    else
        ZQShelfInterface::downloadBookWithEbook(tapped);
    bindEBook(tapped);
}

void ZQCloudShelfBookCell::setDownloadHandler(const Ref<ZQDownloadHandler>& next) {
    if (next == handler) return;
    // Without this the old handler's signals would still call the lambda below, which reads
    // whichever handler is current.
    if (handler) disconnect(handler.get(), nullptr, this, nullptr);
    handler = next;
    if (!handler) return;
    connect(handler.get(), &ZQDownloadHandler::downloadProgressChanged, this,
            [this] { updateDownloadState(handler->downloadProgress()); });
    // The signal tells only of changes, so the present state is fetched once by hand.
    updateDownloadState(handler->downloadProgress());
}

void ZQCloudShelfBookCell::updateDownloadState(float progress) {
    // One number carries either a share of the download or a mark for its state; without its
    // fraction it can be compared with the marks.
    const int mark = int(progress);
    // Both marks end the listening. Setting null returns before it would report a state, so this
    // does not call itself again.
    if (mark == ZQDownloadHandler::Finished || mark == ZQDownloadHandler::Stopped)
        setDownloadHandler(nullptr);
    if (mark == ZQDownloadHandler::Waiting || mark == ZQDownloadHandler::Started)
        downloadProgressView->resumeDownloadState();
    else if (mark == ZQDownloadHandler::Stopped)
        downloadProgressView->turnToPauseState();
    else
        downloadProgressView->setCurrentProgress(progress);
    // The button marks a book without a row, and gives way while the page is being edited.
    downloadButton->setHidden(isEditing() || book);
    downloadProgressView->setHidden(mark == ZQDownloadHandler::Finished);
}

void ZQCloudShelfBookCell::showNoDownload() {
    setDownloadHandler(nullptr);
    downloadProgressView->setHidden(true);
    downloadProgressView->resumeDownloadState();
    downloadProgressView->setCurrentProgress(0);
    downloadButton->setHidden(isEditing() || book);
}

BadgeView* ZQCloudShelfBookCell::badgeView() {
    // Made at first use, so a cell that never shows a badge has none.
    if (!badge) {
        badge = make<BadgeView>(this, BadgeView::TopRight);
        badge->setFont(UIFont::systemFontOfSize(10));
    }
    return badge.get();
}

void ZQCloudShelfBookCell::setBadgeNum(unsigned number) {
    badgeView()->setText(number == 0 ? QString() : number > 100 ? QString("99+") : QString::number(number));
}

void ZQCloudShelfBookCell::setEditing(bool isEditing) {
    ZQCloudShelfBaseCell::setEditing(isEditing);
    downloadButton->setHidden(isEditing || book);
    if (selectedIndicator) selectedIndicator->setHidden(!isEditing);
}

void ZQCloudShelfBookCell::setIsSelected(bool isSelected) {
    ZQCloudShelfBaseCell::setIsSelected(isSelected);
    // The indicator may be absent; the base class has kept the state by then.
    if (!selectedIndicator) return;
    const QString mark =
        selectedIndicatorImgName.isEmpty() ? "iphone_bookshelf_selected_book" : selectedIndicatorImgName;
    selectedIndicator->setImage(UIImage::imageNamed(isSelected ? mark : "iphone_bookshelf_unselected_book"));
}

void ZQCloudShelfBookCell::prepareForReuse() {
    ZQCloudShelfBaseCell::prepareForReuse();
    // Drops the handler too, so a cell waiting for reuse no longer follows its former book's
    // download.
    bindEBook(nullptr);
    if (maskView) maskView->setHidden(true);
    if (tagView) tagView->setHidden(true);
}

// The title counts as part of the cover; what lies below it doesn't.
bool ZQCloudShelfBookCell::pointInside(const QPointF& point, const UIEvent*) const {
    // The union is one rectangle, so a gap between cover and title also takes the tap.
    return coverShadowView->frame().united(nameLabel->frame()).contains(point);
}

#include "moc_ZQCloudShelfBookCell.cpp"
