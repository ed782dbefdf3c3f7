/*
 * Runs the page with the notes of one book: it loads them and shares or deletes one of them. The
 * business keeps the last answer, and its change signal fills the header, which until then shows
 * the routed values. A button in a cell arrives as an event; the note is taken from the cell's
 * model and handed to share or, after a question, to deleteBookNote. A successful deletion loads
 * the list again from its first page.
 */
#include "app/UserCenter/Notes/ZQBookNoteDetailController.h"

#include "app/Common/BuryPoint.h"
#include "app/Links/BookPages.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/UserCenter/Notes/Notifications.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQBookNoteDetailController)

namespace {
constexpr int typeOfNotedBooks = 2;
}

Schemes ZQBookNoteDetailController::schemes() const {
    // Only productID must be given. An empty versionTime becomes 0 when the notes are loaded.
    return {{"productID", {Scheme::Required, "NSString"}},
            {"bookCoverUrl", {Scheme::Optional, "NSString"}},
            {"bookName", {Scheme::Optional, "NSString"}},
            {"author", {Scheme::Optional, "NSString"}},
            {"versionTime", {Scheme::Optional, "NSString"}}};
}

void ZQBookNoteDetailController::buildData() {
    // The base's pointer and the typed field are the same object. It is assigned before the base's
    // buildData runs, so that it is already set there.
    business = bookNoteDetailBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    // This has to be connected before the first load, or the header would miss that answer.
    connect(bookNoteDetailBusiness.get(), &ZQBookNoteDetailBusiness::requestChanged, this,
            &ZQBookNoteDetailController::showAnswer);
}

void ZQBookNoteDetailController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
    showBook(bookCoverUrl, bookName, author);
    loadData({});
}

void ZQBookNoteDetailController::viewDidAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewDidAppear(animated);
    BuryPoint::modelWrap().setShowType(BuryPoint::ShowType::Note);
}

void ZQBookNoteDetailController::loadData(const QVariant& cursor) {
    // Only a null cursor, which means the first page, posts this. It is posted before the request
    // is made, so it tells that a reload begins, not that it has succeeded.
    if (cursor.isNull()) NotificationCenter::shared().post(BookNoteDetailRefreshedNotification);
    showLoading(bookNoteDetailBusiness->getPersonalBookNoteInfoWithVersionTime(versionTime.toLongLong(),
                                                                               productID, cursor));
}

void ZQBookNoteDetailController::showBook(const QString& cover, const QString& title, const QString& writer) {
    bookCover->setImageWithURL(cover, UIImage::imageNamed("bookcover-168x240"));
    bookNameLabel->setText(title);
    authorLabel->setText(writer);
}

void ZQBookNoteDetailController::showAnswer() {
    const GetPersonalBookNoteInfoRequest& answer = *bookNoteDetailBusiness->request();
    // The count is a field of the answer, not the number of notes on this page.
    noteCountLabel->setText(QString("%1条笔记").arg(answer.count));
    // For an empty list value(0) is a null Ref, and the header keeps what it shows.
    if (const auto note = answer.bookNoteInfo.value(0))
        showBook(note->bookCoverPic, note->bookTitle, note->bookAuthor);
}

void ZQBookNoteDetailController::showDetail() {
    openBookPage({.mediaId = productID, .kind = typeOfNotedBooks});
}

void ZQBookNoteDetailController::handleZQBookNoteDetailCellEvent(ZQBookNoteDetailCell* cell,
                                                                 const NSIndexPath&, int event, UIView*) {
    // Event numbers other than these two are ignored.
    const auto note = refIn<BookNoteDetailModel>(cell->model());
    if (event == ZQBookNoteDetailCell::Delete) askToDelete(note);
    if (event == ZQBookNoteDetailCell::Share) share(*note);
}

void ZQBookNoteDetailController::askToDelete(const Ref<BookNoteDetailModel>& note) {
    // The closure copies the Ref, so the note stays alive while the sheet is open, even if a
    // reload drops its row meanwhile.
    askOnSheet(this, "确定删除这条笔记？", {{"再想想"}, {"确定", [=, this] { deleteBookNote(*note); }}});
}

void ZQBookNoteDetailController::deleteBookNote(BookNoteDetailModel& note) {
    // The page may be gone when the answer comes. With a null context the outcome is still told,
    // and the QPointer then is null, so the notification is posted directly. With the page alive,
    // loadData posts it, as its cursor is null.
    bookNoteDetailBusiness->deleteBookNote(note).continueWith(nullptr, [page = QPointer(this)](
                                                                           const AsyncTask<>& deletion) {
        if (const Error error = deletion.takeError())
            ZQHUD::alertWithMessage(error.message.isEmpty() ? "删除失败" : error.message);
        // Asked apart from the error: a deletion that brings neither an error nor success ends
        // here without a message.
        if (!deletion.succeeded()) return;
        page ? page->loadData({}) : NotificationCenter::shared().post(BookNoteDetailRefreshedNotification);
        ZQHUD::alertWithMessage("删除成功");
    });
}

void ZQBookNoteDetailController::share(const BookNoteDetailModel& note) {
    const auto info = make<ShareInfo>();
    info->moduleType = ContentKind::Note;
    info->imageURL = note.imgUrl;
    info->title = note.bookTitle;
    info->summary = note.callOutInfo;
    // The user's own words go into both fields; for an underline both stay empty.
    info->shareReson = info->routeInfo->noteRealize = note.noteInfo;
    info->routeInfo->saleOrProductID = info->routeInfo->mediaID = note.productId;
    info->routeInfo->bookType = typeOfNotedBooks;
    SharePopupController::shareController().shareWithInfo(info, this);
}

#include "moc_ZQBookNoteDetailController.cpp"
