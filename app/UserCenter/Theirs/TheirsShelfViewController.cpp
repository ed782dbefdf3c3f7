/*
 * Loads another user's shelf, flattens its groups into one list of books and shows them in a grid,
 * with a line above for the book read last. The controller asks TheirsShelfBusiness to load; the
 * business replaces its list, and the booksChanged signal makes the controller redraw both the
 * grid and the line. The grid reads the books straight from the business, so the two share one
 * list and a row number is an index into it.
 */
#include "app/UserCenter/Theirs/TheirsShelfViewController.h"

#include "app/Shared/Books/ZQCloudShelfBookCell.h"
#include "app/UserCenter/Theirs/StealBookViewController.h"
#include "app/ZQ50API/People/TheirsShelf.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(TheirsShelfViewController)

AsyncTask<> TheirsShelfBusiness::loadDatas(const QString& userPubId) {
    // The list is replaced even when the answer holds no books, which clears what was shown
    // before; only then is the empty result reported as an error, and that brings up the prompt.
    return askForContent(ZQ50API::downloadBookList(userPubId)).then(this, [this](const RawAnswer& answer) {
        parserData(answer.data);
        if (books().isEmpty()) setError(emptyError());
    });
}

void TheirsShelfBusiness::parserData(const QVariantMap& data) {
    QList<Ref<ZQEBook>> all;
    for (const QVariant& group : data["bookList"].toList()) {
        for (const QVariant& entry : group.toMap().value("books").toList()) {
            const QVariantMap fields = entry.toMap();
            const auto book = make<ZQEBook>();
            book->cover = fields["coverPic"].toString();
            book->name = fields["title"].toString();
            // Going through a 64-bit integer gives plain decimal digits; a missing id becomes "0".
            book->bookId = QString::number(fields["productId"].toLongLong());
            book->lastReadTime = fields["lastChangedDate"].toDouble();
            all << book;
        }
    }
    // Set once, after all groups are read, so that observers don't see a half-filled list.
    setBooks(all);
}

Ref<ZQEBook> TheirsShelfBusiness::recentReadBook() const {
    Ref<ZQEBook> recent;
    // Starting from 0 with a strict comparison leaves out books without a read time, and the
    // earlier of two equal times wins: 0, 50, 80, 80 gives the third book.
    for (const auto& book : books())
        if (book->lastReadTime > (recent ? recent->lastReadTime : 0)) recent = book;
    return recent;
}

UIScrollView* TheirsShelfViewController::scrollView() {
    // The collection view comes with the view, and the container may ask for it before the view
    // was needed.
    loadViewIfNeeded();
    return collectionView.get();
}

void TheirsShelfViewController::buildData() {
    mayLoadSilently = true;
    // The base class and this controller work on the same object, so errors set by the shelf are
    // seen through business as well.
    business = shelf;
    connect(shelf.get(), &TheirsShelfBusiness::booksChanged, this, [this] { reloadData(); });
}

void TheirsShelfViewController::buildUI() {
    ZQViewController::buildUI();
    collectionView->registerNib(ZQCloudShelfBookCell::identifier, ZQCloudShelfBookCell::identifier);
    recentReadView->setFrame({0, headerRoomOf(*this), view()->width(), 40});
    auto* grid = static_cast<UICollectionViewFlowLayout*>(collectionView->collectionViewLayout());
    // Added to the inset the layout already has, so its own spacing is kept below the header room.
    grid->setSectionInset(grid->sectionInset() + UIEdgeInsets(0, headerRoomOf(*this), 0, 0));
    // As a subview of the grid, the line scrolls away together with the books.
    collectionView->addSubview(recentReadView);
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
    loadData({});
}

void TheirsShelfViewController::loadData(const QVariant&) {
    showLoadingWhile(this, shelf->loadDatas(userPubId));
}

void TheirsShelfViewController::reloadData() {
    collectionView->reloadData();
    const auto recent = shelf->recentReadBook();
    recentReadLabel->setText(recent ? "Ta正在读《" + recent->name + "》" : "");
    recentReadView->setHidden(!recent);
}

void TheirsShelfViewController::showPromptViewForPromptType(int code) {
    ZQViewController::showPromptViewForPromptType(code);
    movePromptIntoScrollView(*this, headerRoomOf(*this));
}

ZQPromptMetadata TheirsShelfViewController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_sousuo", "Ta的书架空空如也~"};
}

Ref<UICollectionViewCell> TheirsShelfViewController::cellForItem(UICollectionView*, const NSIndexPath& path) {
    const Ref<UICollectionViewCell> cell =
        collectionView->dequeueReusableCell(ZQCloudShelfBookCell::identifier);
    auto& bookCell = static_cast<ZQCloudShelfBookCell&>(*cell);
    // The index is valid as long as the grid is reloaded after each change of the list, which the
    // booksChanged connection sees to.
    const ZQEBook& book = *shelf->books()[path.row];
    bookCell.showBook(book.name, book.cover);
    bookCell.downloadButton->setHidden(true);
    return cell;
}

void TheirsShelfViewController::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    collectionView->deselectItem(path, false);
    StealBookViewController::offer(shelf->books()[path.row]->bookId, *this);
}

#include "moc_TheirsShelfViewController.cpp"
