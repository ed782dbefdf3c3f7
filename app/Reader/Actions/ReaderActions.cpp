/*
 * Carries out what the user picks in the reader's menus: sharing, following, comments, traces,
 * gifts, guides and the way to other pages. Each action takes the open book from the reader and
 * usually hides the controls or closes popups before it shows something new. The reader and its
 * controls are held by reference, so both must outlive this object. An action that needs an
 * account goes through the login page and is then tried again.
 */
#include "app/Reader/Actions/ReaderActions.h"

#include "app/Common/UserInfo.h"
#include "app/Links/BarPages.h"
#include "app/Links/BookPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/ShelfPages.h"
#include "app/Reader/Actions/BookShare.h"
#include "app/Reader/Comment/ZQReaderCommentViewController.h"
#include "app/Reader/Serial/SerialFollowing.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Trace/ZQBookTraceViewController.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "app/ZQ50API/Book/StrategySearchBookModel.h"
#include "app/ZQ50API/Shelf/CloudBooks.h"
#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQFramework/Route/LoginPage.h"

namespace {
// Copies the book into the record that a guide works with. Books read by chapter count as e-books
// with type "1", the others as published with type "2"; text and number must change together.
Ref<StrategySearchBookModel> strategyBookOf(const ZQEBook& book) {
    const bool isPublished = !MediaType::isReadByChapter(book.getBookType());
    const auto model = make<StrategySearchBookModel>();
    model->author = book.author;
    model->medTypeStr = isPublished ? "出版" : "电子书";
    model->medType = isPublished ? "2" : "1";
    model->mediaId = book.bookId;
    model->saleId = book.saleId;
    model->mediaPic = book.cover;
    model->title = book.name;
    model->publisher = book.press;
    model->bookDescription = book.desc;
    model->productId = "";
    return model;
}
}

ReaderActions::ReaderActions(ZQBaseReaderViewController& reader, ReaderControls& controls)
    : reader(reader), controls(controls) {}

ReaderActions::~ReaderActions() = default;

void ReaderActions::shareBtnClicked() {
    controls.setHidden(true, true);
    BookShare::shareBook(*reader.book, reader);
}

void ReaderActions::followBtnClicked() {
    // The button is changed in the callback and not here, so it shows the state that
    // SerialFollowing reports.
    SerialFollowing::followBtnClicked(reader, [this](bool is) { controls.topToolBar->setIsFollowed(is); });
}

void ReaderActions::publishCommentBtnClicked() {
    // Created at the first click and kept as a child of the reader; later clicks show the same one
    // again.
    if (!commentViewController) {
        commentViewController = make<ZQReaderCommentViewController>();
        reader.addChildViewController(commentViewController);
    }
    controls.setHidden(true, true);
    // Set at each click, because the kept controller may be used after the reader's book has
    // changed.
    commentViewController->objectID = reader.book->bookId;
    commentViewController->showInView(reader.view());
}

void ReaderActions::traceBtnClicked() {
    controls.setHidden(true, true);
    const auto trace = make<ZQBookTraceViewController>();
    trace->book = reader.book;
    // Connected before the page is presented, so its request for the bar leads back to this
    // object.
    connect(trace.get(), &ZQBookTraceViewController::gotoBookBarAndPublish, this,
            &ReaderActions::gotoBookBarAndPublish);
    reader.presentViewController(make<ZQ50NavigationController>(trace), true);
    addReaderClick("footmarkInReading", {{"referType", "menu"}});
}

void ReaderActions::openBar(BarEntry entry) {
    // The id is copied now, so a delayed push still opens the bar of the book that was open at the
    // click.
    const auto push = [id = reader.book->bookId, entry] { openBarPage({.bookId = id, .from = entry}); };
    if (!reader.presentedViewController()) return push();
    // A page presented over the reader, such as the traces, has to go first. It leaves without
    // animation, and the push follows 0.1 seconds later; with nothing presented the push is
    // immediate.
    reader.dismissViewController(false);
    mainQueueAfter(0.1, this, push);
}

void ReaderActions::openBookDetailView(const QString& productId, const QString& saleId, int bookType) {
    // Popups are closed first, so that none stays over the page that is pushed.
    dismissCurrentShowingPopUpViewControllers();
    openBookPage({.saleId = saleId, .mediaId = productId, .kind = bookType});
}

void ReaderActions::sendThisBook() {
    // The packing page takes shelf books, so the open one is copied into such a record with its
    // ids, title and cover.
    const auto gift = make<ZQCloudBook>();
    gift->mediaId = reader.book->bookId;
    gift->saleId = reader.book->saleId;
    gift->title = reader.book->name;
    gift->coverPic = reader.book->cover;
    dismissCurrentShowingPopUpViewControllers();
    openGiftPacking({gift});
}

void ReaderActions::addThisBookToStrategy() {
    // A guest leaves here with the popups still open; they are closed on the second run, after the
    // login.
    if (!UserInfo::isUserLogin()) return signInForStrategy();
    dismissCurrentShowingPopUpViewControllers();
    writeGuide({strategyBookOf(*reader.book)});
}

// Shows the login page and repeats addThisBookToStrategy afterwards. The repeat checks the login
// again, so without one the login page would come back.
void ReaderActions::signInForStrategy() {
    // The login page can outlast this object, so the block holds a QPointer, which turns null when
    // the object is destroyed.
    const Block completion = [self = QPointer(this)] {
        // Waits a second before the repeat, which gives the login page time to leave before the
        // guide is pushed.
        if (self) mainQueueAfter(1, self.data(), [self] { self->addThisBookToStrategy(); });
    };
    reader.presentViewController(make<ZQ50NavigationController>(loginPage(completion)), true);
}
