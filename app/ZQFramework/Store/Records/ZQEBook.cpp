/*
 * Turns the stored numbers of a book's row into answers about how the book is held. holding() is
 * the centre: it reads type, the download state and the dates, and the checks for loans and for
 * the seller's kind of book build on it. Loans are measured by the server's clock, while the mark
 * for a finished book lies in the user defaults and not in the row.
 */
#include "app/ZQFramework/Store/Records/ZQEBook.h"

#include "app/ZQFramework/Network/ServersTime.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/Now.h"
#include "platform/core/UserDefaults.h"

RECORD(ZQEBook, .table = "BOOKS", .key = {"_id"}, .database = ZQDatabaseManager::getUsingDBHelper)

Ref<ZQEBook> ZQEBook::buildEbook() {
    const auto book = make<ZQEBook>();
    book->isNew = 1;
    book->groupId = -1;
    book->importMode = FromStore;
    book->downloadTime = secondsSince1970();
    // This is by serversTime(), unlike downloadTime above, so the two shouldn't be subtracted from
    // each other.
    book->operationTime = serversTime();
    return book;
}

// The part held matters just for what is read by chapter: a Comic held in part gives
// SerialByChapter, but an EBook gives Bought whatever isWhole says.
ZQEBook::Type ZQEBook::typeWhenOwned(qint64 mediaType, bool isWhole) {
    if (!MediaType::isReadByChapter(mediaType)) return Bought;
    return isWhole ? WholeSerial : SerialByChapter;
}

namespace {
Holding::Right rightOf(qint64 type) {
    switch (type) {
    case ZQEBook::Trial:
    case ZQEBook::OtherTrial:
        return Holding::Sample;
    case ZQEBook::SerialByChapter:
        return Holding::Chapters;
    case ZQEBook::Borrowed:
        return Holding::Loan;
    case ZQEBook::Monthly:
        return Holding::Membership;
    // Bought and WholeSerial end here, and so does a number that Type doesn't know.
    default:
        return Holding::Own;
    }
}
}

Holding ZQEBook::holding() const {
    Holding held{.right = rightOf(type),
                 .isSerial = type == WholeSerial || type == SerialByChapter,
                 .isHere = downloadState == Downloaded};
    // A purchase or a loan stands by itself, even if the book is also in a membership. This also
    // keeps the two dates below apart, since a Borrowed book never reaches the second.
    held.needsMembership = monthlyPaymentType != 0 && type != Bought && type != Borrowed;
    if (held.right == Holding::Loan) held.until = borrowCreateTime + borrowDuration;
    // From milliseconds to the seconds that Holding uses: 1700000000000 becomes 1700000000.
    if (held.needsMembership) held.until = monthlyPaymentEndTime / 1000;
    return held;
}

bool ZQEBook::isExpiredLoan() const {
    // Either is enough: the stored flag ends a loan even while its dates still run.
    return holding().right == Holding::Loan && (borrowExpired || isLoanOver());
}

// The last second already counts as over: a loan from 1000 for 600 has ended at 1600.
bool ZQEBook::isLoanOver() const { return borrowCreateTime + borrowDuration <= serversTime(); }

int ZQEBook::getBookType() const {
    if (isOriginalComic()) return MediaType::Comic;
    const Holding held = holding(); // the seller counts a member's book by chapters, too
    return held.isSerial || held.right == Holding::Membership ? MediaType::Serial : MediaType::EBook;
}

// The key is the bare bookId, so books with the same id share one mark.
bool ZQEBook::readingFinished() const { return UserDefaults::standard().boolean(bookId); }

void ZQEBook::setReadingFinished(bool finished) {
    if (bookId.isEmpty()) return;
    UserDefaults::standard().set(bookId, finished);
    UserDefaults::standard().synchronize();
}

QString ZQEBook::description() const {
    return QStringLiteral("[_id = %1 name = %2 bookId = %3 cover = %4]")
        .arg(QString::number(_id), name, bookId, cover);
}

#include "moc_ZQEBook.cpp"
