/*
 * Fetches also-bought books in batches and shows them in a grid that scrolls sideways, three to a
 * page. Loading the view asks for the first batch, and refresh for the one that starts at end. A
 * batch that arrives replaces books, moves end on and returns the grid to its first page. A tap on
 * a cell notes where the click came from and then emits didClickedBook.
 */
#include "app/Reader/Ending/ZQReaderAlsoBuyVC.h"

#include "app/Common/BuryPoint.h"
#include "app/Shared/Books/ZQCloudShelfBookCell.h"
#include "app/ZQ50API/Book/AlsoBought.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQReaderAlsoBuyVC)

namespace {
constexpr int alsoBoughtColumns = 3;
constexpr double alsoBoughtWidth = 84;
constexpr int bookButtonTag = 1234;

// "a/cover_c_1.jpg" becomes "a/cover_d_1.jpg". An address without the mark is returned as it is.
QString smallerCover(QString address) {
    const qsizetype place = address.lastIndexOf("cover_c_");
    return place < 0 ? address : address.replace(place, 8, "cover_d_");
}
}

void ZQReaderAlsoBuyVC::viewDidLoad() {
    UIViewController::viewDidLoad();
    collectionView->registerNib(ZQCloudShelfBookCell::identifier, ZQCloudShelfBookCell::identifier);
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
    // Before loading, setIsNightMode only stores its flag, so the colours are applied here.
    updateSubviewColor();
    requestDatas();
}

void ZQReaderAlsoBuyVC::refresh() {
    // With a total of 30, an end of 27 asks for the rest, and an end of 30 starts again at 0.
    if (end >= total) end = 0;
    requestDatas();
}

void ZQReaderAlsoBuyVC::requestDatas() {
    showLoadingWhile(this, business->ask(ZQ50API::getBuyAlsoBuy(productId, end), "batch"))
        .continueWith(this, [this](const AsyncTask<QVariant>& request) {
            if (request.takeError()) {
                ZQHUD::alertWithMessage("网络质量太差，数据加载失败！", view());
                content->setHidden(false); // its button asks again
            }
            const RawAnswer answer(request.result());
            // An answer without a code counts as code 0. An empty one, or one with another code,
            // leaves the books as they are.
            if (!answer.whole.isEmpty() && answer.code.value_or(0) == 0) finishedRequestDatas(answer.data);
        });
}

void ZQReaderAlsoBuyVC::finishedRequestDatas(const QVariantMap& data) {
    total = data["total"].toInt();
    const QVariant batch = data["mediaList"];
    // Without new books the old ones stay, and end doesn't move.
    if (batch.typeId() != QMetaType::QVariantList || batch.toList().isEmpty()) return;
    books = batch.toList();
    end += int(books.size());
    content->setHidden(false);
    pageControl->setNumberOfPages(pageCount());
    collectionView->setContentOffset({0, 0}, false);
    collectionView->reloadData();
}

void ZQReaderAlsoBuyVC::setIsNightMode(bool isNightMode) {
    if (std::exchange(nightMode, isNightMode) != isNightMode && isViewLoaded()) updateSubviewColor();
}

void ZQReaderAlsoBuyVC::updateSubviewColor() {
    const QColor text = nightMode ? QColor(153, 153, 153) : QColor(51, 51, 51);
    titleLabel->setTextColor(text);
    pageControl->setCurrentPageIndicatorTintColor(text);
    pageControl->setPageIndicatorTintColor(nightMode ? QColor(70, 70, 70) : QColor(200, 200, 200));
    // The cells take their text colour from the title when they are filled, so they must be filled
    // again.
    collectionView->reloadData();
}

int ZQReaderAlsoBuyVC::pageCount() const {
    // Rounds up: 7 books make (7 + 2) / 3 = 3 pages, and no books make 0.
    return int(books.size() + alsoBoughtColumns - 1) / alsoBoughtColumns;
}

double ZQReaderAlsoBuyVC::itemSpacing() const {
    // A grid 300 wide has 100 for each column, which leaves 16 between covers.
    return collectionView->width() / alsoBoughtColumns - alsoBoughtWidth;
}

// The last page is as wide as the others.
UIEdgeInsets ZQReaderAlsoBuyVC::insetForSection(UICollectionView*, UICollectionViewFlowLayout*, int) {
    // With 7 books in a grid 300 wide, 2 places are empty. The right inset is 8 + 2 * 100 = 208,
    // and the content is 900 wide, exactly three pages.
    const double gaps = pageCount() * alsoBoughtColumns - books.size();
    return makeInsets(0, itemSpacing() / 2, 0, itemSpacing() / 2 + gaps * (alsoBoughtWidth + itemSpacing()));
}

void ZQReaderAlsoBuyVC::scrollViewDidScroll(UIScrollView* grid) {
    // The width is 0 before layout, and must not divide. Past the middle of a page the next dot
    // lights up.
    if (grid->width() > 0) pageControl->setCurrentPage(qRound(grid->contentOffset().x() / grid->width()));
}

Ref<UICollectionViewCell> ZQReaderAlsoBuyVC::cellForItem(UICollectionView*, const NSIndexPath& path) {
    const Ref<UICollectionViewCell> cell =
        collectionView->dequeueReusableCell(ZQCloudShelfBookCell::identifier);
    auto& book = static_cast<ZQCloudShelfBookCell&>(*cell);
    // The reading screen takes all taps but those on a control.
    if (!book.contentView()->viewWithTag(bookButtonTag)) {
        // A reused cell still has its button, found by the tag, so a second one isn't laid over
        // it.
        const auto button = make<UIButton>();
        button->setTag(bookButtonTag);
        button->addTarget(this, &ZQReaderAlsoBuyVC::cellSelected, UIControl::TouchUpInside);
        book.contentView()->addSubview(button);
        button->pinEdges(book.contentView());
    }
    const QVariantMap entry = books[path.item()].toMap();
    book.showBook(entry["title"].toString(), smallerCover(entry["coverPic"].toString()));
    book.nameLabel->setTextColor(titleLabel->textColor());
    book.downloadButton->setHidden(true);
    return cell;
}

void ZQReaderAlsoBuyVC::cellSelected(UIControl* button) {
    // The button doesn't know its book, and its cell may have been reused, so the book is found by
    // where the button lies now.
    const QPointF middle = button->convertPointToView(button->bounds().center(), collectionView.get());
    const NSIndexPath path = collectionView->indexPathForItemAtPoint(middle);
    if (!path) return;
    // Filled in before the signal, so that its receivers find this click's origin already noted.
    BuryPointModelWrap& point = BuryPoint::modelWrap();
    point.setWay(BuryPoint::Way::Suggestion);
    point.setShowType(BuryPoint::ShowType::AlsoBoughtInReader);
    point.showTypeID = QString();
    point.rowNum = path.row;
    const QVariantMap entry = books[path.item()].toMap();
    emit didClickedBook(entry["mediaId"].toString(), entry["saleId"].toString(), entry["mediaType"].toInt());
}

#include "moc_ZQReaderAlsoBuyVC.cpp"
