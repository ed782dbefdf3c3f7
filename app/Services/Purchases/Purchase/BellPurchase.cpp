/*
 * Carries one purchase with bells from the tap to the server's answer. start runs one of the ways
 * (books, loan or plan) and course takes over its end, unless the user has given up before. The
 * usual path is askForPrice, a check of the balance, askUser and the payment, or sendToRecharge
 * when bells are missing. Until isConfirmed is set the purchase may be dropped once its page is
 * left; afterwards it holds its place in IapManager until course ends, for a payment may be under
 * way.
 */
#include "app/Services/Purchases/Purchase/BellPurchase.h"

#include "app/Common/BuryPoint.h"
#include "app/Links/UserPages.h"
#include "app/Services/Library/Cloud/Loans.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Purchases/GoldPromotionBusiness.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/Services/Purchases/Purchase/BorrowRenewOptionsView.h"
#include "app/ZQ50API/Wallet/Borrow.h"
#include "app/ZQ50API/Wallet/Payments.h"
#include "app/ZQ50UI/Popup/Offering.h"
#include "app/ZQ50UI/Widgets/GivingUp.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/NSDictionaryObject.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/input/ByHand.h"

namespace {
constexpr double questionDelay = 0.3; // the HUD has gone by then

UIViewController* pageInSight() {
    const UINavigationController* pages = ZQRoute::route().navigationController();
    return pages ? pages->topViewController() : nullptr;
}

Error declined() { return {IapManager::domain, IapManager::Declined, "取消购买"}; }

// In place of the one that the caller may have put over the screen, which would cover the question.
template <typename T>
AsyncTask<T> withLoadingHUD(const AsyncTask<T>& request) {
    ZQHUD::hide();
    const Ref<ZQHUD> hud = ZQHUD::loadingWithMessage();
    return request.continueWith(nullptr, [hud](const AsyncTask<T>& ended) {
        if (!hud || !hud->superview()) return ended; // whoever left the page has hidden it
        ZQHUD::hide();
        hud->removeFromSuperview();
        return ended;
    });
}

// It also says which trials are to come whole.
void learnWhatIsOwned() {
    const ByHand byHand(false);
    askUntilItWorks([] { return ZQCloudBooksManager::sharedManager().updateCloudBooks(); });
}

// As the recharge page and its layouts read it.
QVariant listedProduct(const IapManager::Product& book, qint64 bells) {
    // A product may come with its id alone; its null texts become empty ones.
    const auto known = [](const QString& text) { return text.isNull() ? QString("") : text; };
    return QVariant::fromValue(NSDictionaryObject::objectWithNSDictionary({{"bookId", book.bookId},
                                                                           {"title", known(book.title)},
                                                                           {"author", known(book.author)},
                                                                           {"imageURL", known(book.cover)},
                                                                           {"priceValue", bells}}));
}
}

// Page and origin are taken at construction, so the object must be made while the page that sells
// is still in sight.
BellPurchase::BellPurchase() : page(pageInSight()), cameBy(BuryPoint::modelWrap().buryPointDict()) {}

BellPurchase::Result BellPurchase::start(Way way) {
    course.follow((this->*way)());
    return course;
}

// Asking has an effect: if another page is in sight, course fails as Declined. The answer is also
// false once course has ended otherwise.
bool BellPurchase::isWanted() {
    if (page != pageInSight()) course.fail(declined());
    return !course.isCompleted();
}

// True when a new purchase may take this one's place. Unconfirmed and still on its page, it
// answers false and the new tap gets Busy; if the page has been left, it is ended and answers
// true. Once confirmed, it must have ended first.
bool BellPurchase::makeWay() { return isConfirmed ? course.isCompleted() : !isWanted(); }

// For requests that spend nothing: the user may give up while they run, and a price that arrives
// after that is dropped. Payments use withLoadingHUD alone, without this watch.
template <typename T>
AsyncTask<T> BellPurchase::askForPrice(const AsyncTask<T>& request) {
    const AsyncTask<T> price = withLoadingHUD(request);
    if (!price.isCompleted()) GivingUp::watch([course = course]() mutable { course.fail(declined()); });
    return price.continueWith(this, [this](const AsyncTask<T>& asked) {
        if (isWanted()) return asked;
        asked.takeError(); // nobody waits for it any more
        return AsyncTask<T>::cancelled();
    });
}

// Ends with the choice. A question that closes without one ends the purchase.
AsyncTask<int> BellPurchase::askUser(const Question& question) {
    const auto ask = [=, this](Nothing) {
        if (!isWanted()) return AsyncTask<int>::cancelled();
        AsyncTask<int> choice;
        // A popup also closes after a choice, hence the test: the purchase fails just when the
        // choice is still open.
        const auto decline = [choice, course = course]() mutable {
            if (!choice.isCompleted()) course.fail(declined());
            choice.cancel();
        };
        ZQHUD::hide();
        const auto popup = question([choice](int chosen) mutable { choice.complete(chosen); });
        QObject::connect(popup.get(), &PopupController::closed, popup.get(), decline);
        // A popup that isn't on the screen can't be closed by the user, and the purchase would
        // wait for ever.
        if (!popup->isPresented()) emit popup->closed();
        return choice;
    };
    return AsyncTask<>::delay(questionDelay).then(this, ask).then(this, [this](int choice) {
        // From here makeWay no longer gives the purchase up. If course has ended meanwhile, the
        // choice becomes a cancelled task and no payment follows.
        isConfirmed = !course.isCompleted();
        return isConfirmed ? AsyncTask<int>::withValue(choice) : AsyncTask<int>::cancelled();
    });
}

// With a total price of 100, 80 payable and a promotionProductPrice of 50, two prices on offer
// give 80 bells, 50 of them in gold, and a saving of 20. With a single price inGold is 0.
BellPurchase::Price BellPurchase::Price::bestOf(const EbookOrderFlowV2Request& flow) {
    const bool isPromotion = flow.offersTwoPrices();
    return {flow.payable, isPromotion ? flow.promotionPrices->promotionProductPrice : 0,
            flow.totalPrice - flow.payable, isPromotion};
}

BellPurchase::Price BellPurchase::Price::commonOf(const EbookOrderFlowV2Request& flow) {
    // Where there are two prices this is the full one, 100 in the example, without a gold part or
    // a saving; otherwise both are the same.
    return flow.offersTwoPrices() ? Price{flow.totalPrice} : bestOf(flow);
}

// The larger of two shortages counts: 80 bells with 50 in gold, against a total of 90 and 30 in
// the master account, give max(0, -10, 20) = 20. Zero means that the price can be paid.
qint64 BellPurchase::Price::missingIn(const Account& account) const {
    return std::max({qint64(0), bells - account.total(), inGold - account.masterAccountMoney});
}

QVariantMap BellPurchase::goods() const {
    return planId ? QVariantMap{{"planId", planId}} : QVariantMap{{"bookIDs", bookIds()}};
}

QStringList BellPurchase::bookIds() const {
    QStringList ids;
    for (const IapManager::Product& book : books)
        ids << book.bookId;
    return ids;
}

BellPurchase::Result BellPurchase::buyBooks() {
    const auto account = ZQ50API::getAccount();
    // Asked for once the account has come, so account.result() is there when the prices are.
    const auto prices =
        account.then(nullptr, [ids = bookIds()](const auto&) { return ZQ50API::getEbookOrderFlowV2(ids); });
    return askForPrice(prices).then(this, [this, account](const Ref<EbookOrderFlowV2Request>& flow) {
        GoldPromotionBusiness::recordPromotionSwitchValue(flow->promotionSwitch);
        return offerBooks(account.result()->account, flow);
    });
}

BellPurchase::Result BellPurchase::offerBooks(const Ref<Account>& account,
                                              const Ref<EbookOrderFlowV2Request>& flow) {
    const Price best = Price::bestOf(*flow), common = Price::commonOf(*flow);
    // One affordable price is enough to ask. With 110 bells in all and 30 in gold, the promotion
    // at 80 lacks 20 in gold, but the common 100 can be paid.
    if (best.missingIn(*account) && common.missingIn(*account)) return sendToRecharge(*account, best);
    const auto question = [account, flow](const PriceChosen& chosen) {
        return askToBuy(*account, *flow, chosen);
    };
    return askUser(question).then(this, [this, account, best, common](int choice) {
        return payForBooks(*account, choice == AlertPromotionBuyInfoView::CommonPrice ? common : best);
    });
}

BellPurchase::Result BellPurchase::payForBooks(const Account& account, const Price& price) {
    // Tested again, because the user may have picked the one of two prices that he can't pay.
    if (price.missingIn(account)) return sendToRecharge(account, price);
    const auto payment =
        withLoadingHUD(ZQ50API::payForEbooks(bookIds(), channels, {price.bells, price.isPromotion}, cameBy));
    payment.continueWith(nullptr, [](const AsyncTask<Ref<PurchaseRequest>>& ended) {
        // Also false after success, when there is no error; a refusal by the server is what skips
        // the update.
        const bool isRefused = ended.error().domain == ZQAPI::domain;
        if (!isRefused) learnWhatIsOwned(); // also when only the answer was lost
    });
    return payment.then(nullptr, [](const Ref<PurchaseRequest>& answer) {
        NotificationCenter::shared().post(BuyBookSuccessNotification, nullptr,
                                          {{"bookIDs", answer->productIds}});
        return IapManager::Purchase{.answer = answer};
    });
}

namespace {
IapManager::Purchase renewed(const QString& bookId, const Ref<PurchaseRequest>& answer, qint64 days) {
    // The answer's times are in milliseconds, and the shelf gets seconds. It is updated before the
    // post, so that observers find the new loan there.
    ZQShelfInterface::updateBorrowBook(bookId, answer->createDate / 1000.0, answer->borrowDuration / 1000.0);
    NotificationCenter::shared().post(BorrowRenewBookSuccessNotification, nullptr,
                                      {{"bookIDs", QStringList{bookId}}});
    return {IapManager::Renewed, answer, days};
}
}

// Another phone may have renewed it, or this one, whose answer was lost: nobody pays for the same days twice.
BellPurchase::Result BellPurchase::renewLoan() {
    return askForPrice(loadLoans()).then(this, [this](const QList<Ref<ZQCloudBorrowBook>>& loans) {
        const QString id = bookIds().value(0);
        for (const auto& loan : loans)
            if (loan->productId == id && !loan->isReturnBook && !loan->isExpired()) {
                // The running loan is given the shape of a server's answer, so that renewed treats
                // it like a paid one. No question is asked and no bells are spent; 0 days says
                // that nothing was added now.
                const auto answer = make<PurchaseRequest>();
                answer->productIds = QStringList{id};
                answer->serverDate = quint64(serversTime() * 1000);
                answer->createDate = qint64(loan->creationDate);
                answer->borrowDuration = qint64(loan->deadline - loan->creationDate);
                return Result::withValue(renewed(id, answer, 0));
            }
        return offerRenewal();
    });
}

BellPurchase::Result BellPurchase::offerRenewal() {
    return askForPrice(ZQ50API::getBorrowRenewOptionsWithMedia(bookIds().value(0)))
        .then(this, [this](const Ref<GetBorrowRenewOptionsRequest>& offer) {
            const auto question = [offer](const PriceChosen& chosen) {
                const auto ways = UINib::view<BorrowRenewOptionsView>("BorrowRenewOptionsView");
                ways->setModel(QVariantList{QVariant::fromValue(offer)});
                QObject::connect(ways.get(), &BorrowRenewOptionsView::chosen, ways.get(), chosen);
                return offerInPopup(nullptr, ways);
            };
            return askUser(question).then(
                this, [this, offer](int choice) { return takeRenewalChoice(*offer, choice); });
        });
}

BellPurchase::Result BellPurchase::takeRenewalChoice(const GetBorrowRenewOptionsRequest& offer, int choice) {
    // With three options, 0 to 2 pick days, 3 the book at the common price and 4 the book at the
    // best one. Both book cases must return first, for options[choice] needs a valid index.
    if (choice == offer.options.size()) return payForBooks(*offer.account, Price::commonOf(offer));
    if (choice > offer.options.size()) return payForBooks(*offer.account, Price::bestOf(offer));

    const qint64 days = offer.options[choice]->dayNum;
    const Price price{qint64(offer.options[choice]->price)};
    if (price.missingIn(*offer.account)) return sendToRecharge(*offer.account, price);
    const QString id = bookIds().value(0);
    return withLoadingHUD(ZQ50API::renewLoan(id, days, price.bells, offer.key))
        .then(nullptr, [=](const Ref<PurchaseRequest>& answer) {
            const bool wasRenewedMeanwhile = answer->totalPrice == 0; // from another phone
            return renewed(id, answer, wasRenewedMeanwhile ? 0 : days);
        });
}

BellPurchase::Result BellPurchase::buyPlan() {
    if (planPrice == 0) return payForPlan();
    return askForPrice(ZQ50API::getAccount()).then(this, [this](const Ref<AccountRequest>& answer) {
        const Price price{planPrice};
        if (price.missingIn(*answer->account)) return sendToRecharge(*answer->account, price);
        // Just two numbers, so the popup hides its saving row.
        const auto question = [numbers = QVariantList{answer->account->total(), planPrice}](
                                  const PriceChosen& chosen) { return askToPay(numbers, chosen); };
        return askUser(question).then(this, [this](int) { return payForPlan(); });
    });
}

BellPurchase::Result BellPurchase::payForPlan() {
    // Set here too, for a free plan doesn't pass askUser and could otherwise be replaced while its
    // request runs.
    isConfirmed = true;
    return withLoadingHUD(ZQ50API::buyReadPlan(planId, planPrice)).then(nullptr, [](const Ref<ZQ50Request>&) {
        return IapManager::Purchase{};
    });
}

BellPurchase::Result BellPurchase::sendToRecharge(const Account& account, const Price& price) {
    QVariantList shown;
    // The price before the saving: 80 bells with a saving of 20 are listed as 100. Several books
    // show their own prices instead, 0 where the caller gave none.
    const qint64 total = price.bells + price.saving;
    for (const IapManager::Product& book : books)
        shown << listedProduct(book, books.size() == 1 ? total : book.price);
    const MissingBells missing{.missing = price.missingIn(account),
                               .inGold = price.inGold > account.masterAccountMoney,
                               .books = shown,
                               .saving = price.saving,
                               .total = total};
    reader ? presentRechargePage(reader, missing) : openRechargeFor(missing);
    // This purchase ends here, with the recharge page open; buying after a recharge takes a new
    // one.
    return Result::withError({IapManager::domain, IapManager::TooFewBells, "余额不足"});
}

#include "moc_BellPurchase.cpp"
