#include "app/Services/Purchases/Purchase/BellPurchase.h"

#include "app/Common/BuryPoint.h"
#include "app/Services/Library/Cloud/Loans.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Purchases/GoldPromotionBusiness.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/Services/Purchases/Purchase/AlertBuyInfoManageController.h"
#include "app/Services/Purchases/Purchase/BorrowRenewOptionsView.h"
#include "app/ZQ50API/Wallet/Borrow.h"
#include "app/ZQ50API/Wallet/Payments.h"
#include "app/ZQ50UI/Popup/Offering.h"
#include "app/ZQ50UI/Widgets/GivingUp.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/NSDictionaryObject.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/input/ByHand.h"

namespace {
constexpr double questionDelay = 0.3; // the HUD has gone by then

using Page = QPointer<UIViewController>;
Page pageInSight() {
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

// Ends the latest question for a price if its page has been left.
std::function<bool()>& giveUpQuestion() {
    static auto* latest = new std::function<bool()>([] { return false; }); // outlives the program
    return *latest;
}

// Nothing has been bought yet. So who leaves the page meanwhile isn't asked to pay on the next one.
template <typename T>
AsyncTask<T> askForPrice(const AsyncTask<T>& request) {
    AsyncTask<T> price;
    const auto isLeft = [page = pageInSight()] { return page != pageInSight(); };
    giveUpQuestion() = [=]() mutable { return isLeft() && price.fail(declined()); };
    withLoadingHUD(request).continueWith(nullptr, [=](const AsyncTask<T>& asked) mutable {
        isLeft() ? void(price.fail(declined())) : price.follow(asked);
    });
    if (!price.isCompleted()) GivingUp::watch([price]() mutable { price.fail(declined()); });
    return price;
}

// Ends with the choice, or as declined when the question closes without one.
using Question = std::function<Ref<AlertPopupController>(const PriceChosen& chosen)>;
AsyncTask<int> askUser(const Question& question) {
    return AsyncTask<>::delay(questionDelay).then(nullptr, [question, page = pageInSight()](Nothing) {
        if (page != pageInSight()) return AsyncTask<int>::withError(declined());
        AsyncTask<int> choice;
        const auto decline = [choice]() mutable { choice.fail(declined()); };
        ZQHUD::hide();
        const auto popup = question([choice](int chosen) mutable { choice.complete(chosen); });
        QObject::connect(popup.get(), &PopupController::closed, popup.get(), decline);
        if (!popup->isPresented()) emit popup->closed();
        return choice;
    });
}

MissingBells& shortage() {
    static auto* latest = new MissingBells; // outlives the program
    return *latest;
}

// As the recharge page and its layouts read it.
QVariant listedProduct(const IapManager::Product& book, qint64 bells) {
    const auto known = [](const QString& text) { return text.isNull() ? QString("") : text; };
    return QVariant::fromValue(NSDictionaryObject::objectWithNSDictionary({{"bookId", book.bookId},
                                                                           {"title", known(book.title)},
                                                                           {"author", known(book.author)},
                                                                           {"imageURL", known(book.cover)},
                                                                           {"priceValue", bells}}));
}
}

bool BellPurchase::giveUpLeftQuestion() { return giveUpQuestion()(); }
const MissingBells& BellPurchase::latestShortage() { return shortage(); }

BellPurchase::Price BellPurchase::Price::bestOf(const EbookOrderFlowV2Request& flow) {
    const bool isPromotion = flow.offersTwoPrices();
    return {flow.payable, isPromotion ? flow.promotionPrices->promotionProductPrice : 0,
            flow.totalPrice - flow.payable, isPromotion};
}

BellPurchase::Price BellPurchase::Price::commonOf(const EbookOrderFlowV2Request& flow) {
    return flow.offersTwoPrices() ? Price{flow.totalPrice} : bestOf(flow);
}

qint64 BellPurchase::Price::missingIn(const Account& account) const {
    return std::max({qint64(0), bells - account.total(), inGold - account.masterAccountMoney});
}

QStringList BellPurchase::bookIds() const {
    QStringList ids;
    for (const IapManager::Product& book : books)
        ids << book.bookId;
    return ids;
}

BellPurchase::Result BellPurchase::buyBooks() const {
    const auto account = ZQ50API::getAccount();
    const auto prices =
        account.then(nullptr, [ids = bookIds()](const auto&) { return ZQ50API::getEbookOrderFlowV2(ids); });
    return askForPrice(prices).then(nullptr, [*this, account](const Ref<EbookOrderFlowV2Request>& flow) {
        GoldPromotionBusiness::recordPromotionSwitchValue(flow->promotionSwitch);
        return offerBooks(account.result()->account, flow);
    });
}

BellPurchase::Result BellPurchase::offerBooks(const Ref<Account>& account,
                                              const Ref<EbookOrderFlowV2Request>& flow) const {
    const Price best = Price::bestOf(*flow), common = Price::commonOf(*flow);
    if (best.missingIn(*account) && common.missingIn(*account)) return sendToRecharge(*account, best);
    const auto question = [account, flow](const PriceChosen& chosen) {
        return askToBuy(*account, *flow, chosen);
    };
    return askUser(question).then(nullptr, [*this, account, best, common](int choice) {
        return payForBooks(*account, choice == AlertPromotionBuyInfoView::CommonPrice ? common : best);
    });
}

BellPurchase::Result BellPurchase::payForBooks(const Account& account, const Price& price) const {
    if (price.missingIn(account)) return sendToRecharge(account, price);
    const auto payment = ZQ50API::payForEbooks(bookIds(), channels, {price.bells, price.isPromotion},
                                               BuryPoint::modelWrap().buryPointDict());
    return withLoadingHUD(payment).then(nullptr, [](const Ref<PurchaseRequest>& answer) {
        NotificationCenter::shared().post(BuyBookSuccessNotification, nullptr,
                                          {{"bookIDs", answer->productIds}});
        const ByHand byHand(false);
        ZQCloudBooksManager::sharedManager().updateCloudBooks(); // it says which trials are to come whole
        return IapManager::Purchase{.answer = answer};
    });
}

namespace {
IapManager::Purchase renewed(const QString& bookId, const Ref<PurchaseRequest>& answer, qint64 days) {
    ZQShelfInterface::updateBorrowBook(bookId, answer->createDate / 1000.0, answer->borrowDuration / 1000.0);
    NotificationCenter::shared().post(BorrowRenewBookSuccessNotification, nullptr,
                                      {{"bookIDs", QStringList{bookId}}});
    return {IapManager::Renewed, answer, days};
}
}

// Another phone may have renewed it, or this one, whose answer was lost: nobody pays for the same days twice.
BellPurchase::Result BellPurchase::renewLoan() const {
    return askForPrice(loadLoans()).then(nullptr, [*this](const QList<Ref<ZQCloudBorrowBook>>& loans) {
        const QString id = bookIds().value(0);
        for (const auto& loan : loans)
            if (loan->productId == id && !loan->isReturnBook && !loan->isExpired()) {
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

BellPurchase::Result BellPurchase::offerRenewal() const {
    return askForPrice(ZQ50API::getBorrowRenewOptionsWithMedia(bookIds().value(0)))
        .then(nullptr, [*this](const Ref<GetBorrowRenewOptionsRequest>& offer) {
            const auto question = [offer](const PriceChosen& chosen) {
                const auto ways = UINib::view<BorrowRenewOptionsView>("BorrowRenewOptionsView");
                ways->setModel(QVariantList{QVariant::fromValue(offer)});
                QObject::connect(ways.get(), &BorrowRenewOptionsView::chosen, ways.get(), chosen);
                return offerInPopup(nullptr, ways);
            };
            return askUser(question).then(
                nullptr, [*this, offer](int choice) { return takeRenewalChoice(*offer, choice); });
        });
}

BellPurchase::Result BellPurchase::takeRenewalChoice(const GetBorrowRenewOptionsRequest& offer,
                                                     int choice) const {
    if (choice == offer.options.size()) return payForBooks(*offer.account, Price::commonOf(offer));
    if (choice > offer.options.size()) return payForBooks(*offer.account, Price::bestOf(offer));

    const qint64 days = offer.options[choice]->dayNum;
    const Price price{qint64(offer.options[choice]->price)};
    if (price.missingIn(*offer.account)) return sendToRecharge(*offer.account, price);
    const QString id = bookIds().value(0);
    return withLoadingHUD(ZQ50API::renewLoan(id, days, price.bells, offer.key))
        .then(nullptr, [=](const Ref<PurchaseRequest>& answer) { return renewed(id, answer, days); });
}

BellPurchase::Result BellPurchase::buyPlan(qint64 planId, qint64 bells) const {
    const auto pay = [planId, bells](int) {
        return withLoadingHUD(ZQ50API::buyReadPlan(planId, bells)).then(nullptr, [](const Ref<ZQ50Request>&) {
            return IapManager::Purchase{};
        });
    };
    if (bells == 0) return pay(0);
    return askForPrice(ZQ50API::getAccount()).then(nullptr, [*this, bells, pay](const auto& answer) {
        const Price price{bells};
        if (price.missingIn(*answer->account)) return sendToRecharge(*answer->account, price);
        const auto question = [numbers = QVariantList{answer->account->total(), bells}](
                                  const PriceChosen& chosen) { return askToPay(numbers, chosen); };
        return askUser(question).then(nullptr, pay);
    });
}

BellPurchase::Result BellPurchase::sendToRecharge(const Account& account, const Price& price) const {
    QVariantList shown;
    const qint64 total = price.bells + price.saving;
    for (const IapManager::Product& book : books)
        shown << listedProduct(book, books.size() == 1 ? total : book.price);
    shortage() = {.missing = price.missingIn(account),
                  .inGold = price.inGold > account.masterAccountMoney,
                  .books = shown,
                  .saving = price.saving,
                  .total = total};
    if (recharge == IapManager::WithRecharge) openRechargeFor(shortage());
    return Result::withError({IapManager::domain, IapManager::TooFewBells, "余额不足"});
}
