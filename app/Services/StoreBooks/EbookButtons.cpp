/*
 * Chooses the buttons of an e-book and the states that each will walk through. The shelf's record
 * is first checked for being of use to this user, then its facts and the store's are gathered in
 * one Situation. The first rule that fits decides, so the order of the checks matters. The rules
 * only build lists of states; machines are made from them at the end.
 */
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/PlanRight.h"
#include "app/Services/Reading/WholeSerials.h"
#include "app/Services/StoreBooks/EbookModelViewModel.h"
#include "app/ZQFramework/Category/NSDate/Compare.h"
#include "platform/core/Log.h"

// Which buttons an e-book has, by what it is to the user and by what the shelf holds of it.
namespace {
using State = BDHButtonState;
using States = BDHButtonStateMachine::States;

const State readState{"阅读", State::Read}, trialState{"试读", State::Trial},
    renewState{"续借", State::Renew}, wholeState{"全本下载", State::BuyWhole},
    freeState{"免费获取", State::ObtainFree};

// A book that is here needs one state. Otherwise the same label stands at 0 and 2 around the
// downloading state: a started download moves 0 to 1, a failure returns to 0 and a success goes on
// to 2.
States fetchedUnless(bool isHere, const State& opens) {
    if (isHere) return {opens};
    return {opens, State::downloading(), opens};
}

// An empty list gives no machine, which is how the rules leave a button out.
ActionButtons buttonsWithStates(const States& read, const States& download, const States& borrow = {}) {
    const auto machine = [](const States& states) {
        return states.isEmpty() ? nullptr : BDHButtonStateMachine::machineWithStates(states);
    };
    return {machine(read), machine(download), machine(borrow)};
}

ActionButtons oneButton(const States& download) { return buttonsWithStates({}, download); }

// Keeps a reference to the view model's book and a pointer to its serial, so it must not outlive
// the view model. The members are initialised in the order of their declaration; `book` has to
// stay before `serial`, which is read from it.
struct Situation {
    Situation(const EbookModelViewModel& viewModel, const ZQEBook* onShelf)
        : book(viewModel.book()),
          serial(book.ycEbook()),
          remaining{viewModel.textForRemain(), State::ReadBorrowed},
          isOnShelf(onShelf),
          held(onShelf ? onShelf->holding() : Holding()),
          hasBought(viewModel.hasBought()) {}

    EBookModel& book;
    const YCEBookModel* serial;
    State remaining;
    bool isOnShelf;
    // A default Holding when the book isn't on the shelf, hence the tests of isOnShelf before it
    // is used.
    Holding held; // by the shelf
    bool hasBought;

    // A downloaded loan counts here, but not in hasWholeBookInLocal().
    bool isWholeDownloaded() const { return isOnShelf && held.isHere && held.isWhole(); }
    bool hasWholeBookInLocal() const { return isWholeDownloaded() && held.right != Holding::Loan; }
    bool hasTrialInLocal() const { return isOnShelf && held.isHere && held.right == Holding::Sample; }
    bool isSerialInProgress() const { return serial && !serial->isFull; }

    // A serial's trial opens without a download state.
    States trial() const { return fetchedUnless(serial || hasTrialInLocal(), trialState); }

    void log() const {
        LogVerbose("\n支持借阅:%1\n已借阅:%2\n已过期:%3\n本地有全本(可读):%4\n本地有试读:%5\n已下载全本:%6"
                   "\n已经购买:%7\n免费书籍:%8\n包月:%9\n连载:%10",
                   book.canBorrow, book.isBorrowed(), book.isBorrowExpired(), hasWholeBookInLocal(),
                   hasTrialInLocal(), isWholeDownloaded(), hasBought, book.freeBook, book.isMonthly,
                   isSerialInProgress());
    }
};

ActionButtons buttonsForFreeBooks(const Situation& now) {
    // An owned record on the shelf counts as obtained even if its file isn't here, so 免费获取 isn't
    // offered again.
    const bool isOnItsWay = now.isOnShelf && now.held.right == Holding::Own;
    const bool isObtained = now.hasBought || now.hasWholeBookInLocal() || isOnItsWay;
    const States read = fetchedUnless(now.isWholeDownloaded(), readState);
    return oneButton(isObtained ? read : States{freeState} + read);
}

ActionButtons buttonsForNotSupportBorrowBooks(const Situation& now) {
    const States read = fetchedUnless(now.hasWholeBookInLocal(), readState);
    if (now.hasWholeBookInLocal() || now.hasBought) return oneButton(read);
    // The book isn't whole here in this branch, so the second button has four states: 全本下载, 阅读,
    // 下载中, 阅读.
    return buttonsWithStates(now.trial(), States{wholeState} + read);
}

ActionButtons buttonsForSupportBorrowBooks(const Situation& now) {
    // A downloaded loan is enough for this, so a user who has since bought the book reads that
    // file without another download.
    const States read = fetchedUnless(now.isWholeDownloaded(), readState);
    if (now.hasWholeBookInLocal() || now.hasBought) return oneButton(read);
    if (!now.book.isBorrowed()) {
        const State borrow{
            QString("免费借阅(%1)").arg(NSDate::timeStringForDuration(now.book.borrowDuration)),
            State::Borrow};
        // A borrowDuration of 0 leaves the borrow button out. Both buttons get the full walk
        // through a download, whatever the shelf holds.
        return buttonsWithStates(
            {}, States{wholeState} + fetchedUnless(false, readState),
            now.book.borrowDuration ? States{borrow} + fetchedUnless(false, now.remaining) : States());
    }
    const States buy = States{wholeState} + read,
                 loan = fetchedUnless(now.isWholeDownloaded(), now.remaining);
    if (!now.book.isBorrowExpired()) return buttonsWithStates({}, buy, loan);
    // An expired loan has 续借 in front of its reading states, and the trial is offered again beside
    // it.
    return buttonsWithStates(now.trial(), buy, States{renewState} + loan);
}
}

ActionButtons EbookModelViewModel::actionButtons() const {
    const auto onShelf = ZQShelfInterface::eBookFromShelf(bookId());
    // A record that fails these tests is treated as if the book weren't on the shelf. Whether it
    // may be another's is asked only when the store doesn't say that the user has the book.
    const bool isOfUse = onShelf && !PlanRight::isLeftBehind(*onShelf) &&
                         (hasBought() || !WholeSerials::mayBeAnothers(*onShelf));
    return actionButtonsForBookOnShelf(isOfUse ? onShelf.get() : nullptr);
}

ActionButtons EbookModelViewModel::actionButtonsForBookOnShelf(const ZQEBook* onShelf) const {
    const Situation now(*this, onShelf);
    now.log();
    // Comes before the free and monthly rules, so an unfinished serial has the single reading
    // state under those too.
    if (now.isSerialInProgress()) return oneButton({readState});
    if (book().freeBook) return buttonsForFreeBooks(now);
    if (book().isMonthly) return oneButton(fetchedUnless(now.hasWholeBookInLocal(), readState));
    // Only finished serials get this far; those not sold whole have nothing to buy or borrow here.
    if (now.serial && !now.serial->isSupportFullBuy) return oneButton({readState});
    return book().canBorrow ? buttonsForSupportBorrowBooks(now) : buttonsForNotSupportBorrowBooks(now);
}
