/*
 * Carries out the reading, borrowing and buying buttons for an e-book. An event enters through
 * perform, the business or the store is asked where needed, and the shelf is brought up to date,
 * by a download if no suitable copy is there. Reading opens a finished copy at once or sets
 * opensWhenComplete, which downloadEnded uses when the file has arrived. Serials skip that path:
 * they are put on the shelf and opened directly. The page and the business are held by reference
 * and must outlive this object.
 */
#include "app/BookStore/Detail/Page/EbookActions.h"

#include "app/Services/Library/Download/DownloadFailures.h"
#include "app/Services/Library/Download/ZQDownloadManager.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Reading/LoanRenewal.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/Services/Reading/PlanRight.h"
#include "app/Services/Reading/ReadingRight.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "platform/core/NotificationCenter.h"

EbookActions::EbookActions(UIViewController& page, BookDetailBusiness& business)
    : page(page), business(business) {
    tellOfDownloadFailures(&page);
    // Completed and failed downloads share one handler, so a failure also ends the wait for
    // opening.
    for (const QString& end : {DownloadBookFileCompletedNotification, DownloadBookFileFailedNotification})
        NotificationCenter::shared().addObserver(this, end, [this](const Notification& notification) {
            if (const auto* book = qobject_cast<ZQEBook*>(notification.object)) downloadEnded(*book);
        });
}

void EbookActions::perform(int event, StartedBy button, const QString& channelID) {
    const auto whileWaiting = [this](const AsyncTask<>& task) {
        return keepWhile(&page, showLoadingWhile(&page, task));
    };
    const auto tellWhoHasLeft = [this](const QString& outcome) { // the page itself shows it
        if (!page.isOnScreen()) tell(outcome);
    };
    switch (event) {
    case BDHButtonState::Read:
        return read(button);
    case BDHButtonState::Trial:
        return readTrial(button);
    case BDHButtonState::ReadBorrowed:
        return readBorrowed(button);
    case BDHButtonState::BuyWhole:
        return buy(button, channelID);
    case BDHButtonState::Renew:
        return renew(button);
    case BDHButtonState::Borrow:
        // The book is fetched just after the server has granted the loan; the same holds for a
        // free book below.
        whileWaiting(business.borrow()).then(this, [=, this](Nothing) {
            fetchBorrowed(button);
            tellWhoHasLeft("借阅成功");
        });
        return;
    case BDHButtonState::ObtainFree:
        whileWaiting(business.obtainFree()).then(this, [=, this](Nothing) {
            fetchOwned(button);
            tellWhoHasLeft("获取成功");
        });
        return;
    }
}

// A bought book is first brought up to date by fetchOwned, which may already start the download,
// so the second download is for readers who have not bought it.
void EbookActions::read(StartedBy button) {
    if (isSerial()) return open(shelveSerial());
    if (business.ebook()->hasBought()) fetchOwned(button);
    const auto copy = wholeCopy();
    if (copy && !copy->isExpiredLoan()) return open(copy); // a member reads on when his loan has expired
    if (!business.ebook()->hasBought())
        download(business.ebookForMonthlyPaymentDownload(business.ebook()->book().isMonthly), button);
    // Set after the download has been started, because download() clears the flag. The same order
    // matters in readTrial and readBorrowed.
    opensWhenComplete = true;
}

// Opens a finished, unexpired copy unless PlanRight says that the whole book comes. Otherwise it
// downloads, in order of preference, a whole book already begun that may still be read, the whole
// book, or the sample. With nothing on the shelf and no such right, the sample is fetched.
void EbookActions::readTrial(StartedBy button) {
    if (isSerial()) return open(shelveSerial());
    const auto copy = completeCopy(), sample = business.ebookForDownload(true, false);
    const bool comesWhole = PlanRight::bringsWhole(copy ? *copy : *sample);
    if (copy && !copy->isExpiredLoan() && !comesWhole) return open(copy);
    // A whole book whose download has stopped goes on; a trial would take its row.
    const auto begun = copy ? nullptr : ZQShelfInterface::eBookFromShelf(business.viewModel->bookId());
    const bool isWhole = begun && begun->holding().isWhole() && ReadingRight::mayRead(*begun);
    download(isWhole ? begun : comesWhole ? business.ebookForDownload(false, false) : sample, button);
    opensWhenComplete = true;
}

void EbookActions::readBorrowed(StartedBy button) {
    if (isSerial()) return open(shelveSerial());
    fetchBorrowed(button);
    if (const auto copy = wholeCopy()) return open(copy);
    opensWhenComplete = true;
}

// Makes sure that the bought book is on the shelf as a whole. Without such a copy it downloads
// one; a lent copy of a non-serial is turned into an owned one without fetching the file again.
void EbookActions::fetchOwned(StartedBy button) {
    // The store may know of a purchase before the cloud shelf does.
    ZQReaderPlanManager::sharedReaderPlanManager().grantFullAuthority(business.viewModel->bookId());
    const auto copy = wholeCopy();
    if (!copy || !copy->holding().isWhole()) return download(business.ebookForDownload(false, false), button);
    if (!isSerial() && copy->holding().isLent()) ZQShelfInterface::overlayBorrowEBookWithEBook(*copy);
    emit shelfChanged();
}

void EbookActions::fetchBorrowed(StartedBy button) {
    if (isSerial()) return void(shelveSerial());
    const auto loan = business.ebookForDownload(false, true);
    if (!wholeCopy()) return download(loan, button);
    // The file is already here, so just the loan's start and duration are renewed.
    ZQShelfInterface::updateBorrowBook(loan->bookId, loan->borrowCreateTime, loan->borrowDuration);
}

void EbookActions::buy(StartedBy button, const QString& channelID) {
    const auto purchase = IapManager::defaultIapManager().buyBookWithProduct({product()}, {channelID});
    // continueWith also runs when the purchase has failed, so the result must be tested before
    // use.
    keepWhile(&page, purchase).continueWith(this, [=, this](const IapManager::Result& ended) {
        if (!ended.succeeded()) return purchaseFailed(ended.takeError(), button);
        tell("购买成功");
        business.noteBought();
        fetchOwned(button);
    });
}

// A renewal can end in three ways: refused, answered as a purchase, or extended. A purchase
// continues like buy; an extension carries the new dates.
void EbookActions::renew(StartedBy button) {
    const auto renewal = IapManager::defaultIapManager().renewBookWithProductId(product());
    keepWhile(&page, renewal).continueWith(this, [=, this](const IapManager::Result& ended) {
        if (!ended.succeeded()) return purchaseFailed(ended.takeError(), StartedBy::Other);
        if (ended.result().kind == IapManager::Bought) {
            tell("购买成功");
            business.noteBought();
            return fetchOwned(StartedBy::Other);
        }
        tell(wordsOfRenewal(ended.result()));
        const auto loan = ended.result().answer;
        // Noted before fetchBorrowed, which gets its loan record from the business.
        business.noteLoan(loan->createDate, loan->borrowDuration, loan->serverDate);
        fetchBorrowed(button);
    });
}

// On another book's page it would seem to be about that.
void EbookActions::tell(const QString& outcome) const {
    const QString book = page.isOnScreen() ? QString() : "《" + business.viewModel->title() + "》";
    ZQHUD::alertWithMessage(book + outcome);
}

void EbookActions::purchaseFailed(const Error& error, StartedBy button) {
    IapManager::tellRefusal(error);
    // Being told that the book is already owned counts as a purchase: the state is corrected and
    // the book fetched. Other errors end here.
    if (error.code != IapManager::Owned) return;
    business.noteBought();
    fetchOwned(button);
}

IapManager::Product EbookActions::product() const {
    const BookViewModel& book = *business.viewModel;
    return {
        .bookId = book.bookId(), .title = book.title(), .author = book.author(), .cover = book.imageURL()};
}

// The shelf's copy if its download has finished and PlanRight does not count it as left behind,
// otherwise null.
Ref<ZQEBook> EbookActions::completeCopy() const {
    const auto copy = ZQShelfInterface::eBookFromShelf(business.viewModel->bookId());
    const bool isComplete = copy && copy->downloadState == ZQEBook::Downloaded;
    return isComplete && !PlanRight::isLeftBehind(*copy) ? copy : nullptr;
}

// Leaves out trials but not loans, even expired ones, so callers that open the result check that
// themselves.
Ref<ZQEBook> EbookActions::wholeCopy() const {
    const auto copy = completeCopy();
    return copy && !copy->isTrial() ? copy : nullptr;
}

// The null check matters because a paper book's page also calls readTrial.
bool EbookActions::isSerial() const { return business.ebook() && business.ebook()->book().ycEbook(); }

// To read it at once: its chapters come as they are read.
Ref<ZQEBook> EbookActions::shelveSerial() {
    // Someone who has bought the serial gets it as owned, even if it is also in the membership.
    const bool isMonthly = business.ebook()->book().isMonthly && !business.ebook()->hasBought();
    const auto wanted = business.ebookForMonthlyPaymentDownload(isMonthly);
    const auto shelved = ZQShelfInterface::eBookFromShelf(wanted->bookId);
    if (!shelved) {
        ZQShelfInterface::addNovelBookToBookShelf(*wanted);
    } else if (PlanRight::isLeftBehind(*shelved)) { // from now on by the chapter
        // Chapters stored under the old type are removed before the row takes the new one.
        ZQBookFileManager::removeChaptersOfUser(shelved->bookId);
        shelved->type = wanted->type;
        ZQShelfInterface::updateLocalEBook(*shelved);
    } else if ((wanted->type == ZQEBook::WholeSerial && shelved->type != ZQEBook::WholeSerial) ||
               (!isMonthly && shelved->monthlyPaymentType != 0)) { // the membership has ended
        if (wanted->type == ZQEBook::WholeSerial) shelved->type = ZQEBook::WholeSerial;
        shelved->monthlyPaymentType = 0;
        ZQShelfInterface::updateLocalEBook(*shelved);
    }
    emit shelfChanged();
    // An existing row is returned in preference to the new record, as it is the one just updated
    // on the shelf.
    return shelved ? shelved : wanted;
}

void EbookActions::download(const Ref<ZQEBook>& book, StartedBy button) {
    // A trial or a loan that is still on its way would be joined, and the shelf never get the bought book.
    const auto running = ZQDownloadManager::defaultManager().getDownloadHandlerWithEBookId(book->bookId);
    const auto shelved = ZQShelfInterface::eBookFromShelf(book->bookId);
    if (running && shelved && running->downloadBook->type != book->type && !book->isTrial())
        running->pauseDownloadWithEBook(*shelved);
    setStartedBy(*book, button);
    // Fetching alone must not open the book later; a caller that wants to read sets this again
    // afterwards.
    opensWhenComplete = false;
    ZQShelfInterface::downloadBookWithEbook(book);
    emit shelfChanged();
}

// Reacts just to this page's book, and once per request. If the reader has left the page by then,
// the flag is cleared and nothing opens.
void EbookActions::downloadEnded(const ZQEBook& book) {
    if (!opensWhenComplete || book.bookId != business.viewModel->bookId()) return;
    opensWhenComplete = false;
    if (book.downloadState == ZQEBook::Downloaded && page.isOnScreen()) open(completeCopy());
}

void EbookActions::open(const Ref<ZQEBook>& book) {
    // Null is allowed, since completeCopy may find nothing to open.
    if (book) openBook(book, &page);
}

#include "moc_EbookActions.cpp"
