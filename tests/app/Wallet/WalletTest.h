#pragma once

#include "app/Common/ZQGlobal.h"
#include "app/Services/Purchases/IapManager.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/users/People.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/support/AppTest.h"

class WalletTest : public AppTest {
public:
    static constexpr qint64 lin = standin::People::lin;         // 6800 gold bells, 1200 silver ones
    static constexpr qint64 xu = standin::People::xu;           // 100 silver ones
    static constexpr qint64 book = standin::Books::journeyWest; // 499 bells
    static inline const QString recharge = "xib://RechargeViewController";
    static inline const QString wallet = "sb://UserCenter_Manage/ZQMyWalletViewController";

    void openOwn(const char* item) { // from the user centre
        signInAs(lin);
        ZQGlobal::setHasShowUserCenterGuide(true);
        open("sb://UserCenter");
        tap(item);
    }
    static IapManager& manager() { return IapManager::defaultIapManager(); }
    // Built from the seller's row at the time of the call, so a changed title or author is picked
    // up.
    IapManager::Product product(qint64 id) {
        const standin::Row row = seller.world().get("books", id);
        return {.bookId = row.text("id"),
                .title = row.text("title"),
                .author = row.text("author"),
                .cover = seller.address("/covers/" + row.text("id") + "_ii_cover.jpg")};
    }
    IapManager::Result buy() { return manager().buyBookWithProduct({product(book)}); }
    void promote(qint64 id, int price) {
        seller.world().replace("bookPromotions", {{"bookId", id}, {"price", price}});
    }
    // Always lends to lin, as endLoan ends only lin's loans; other users need their own request.
    void lend(qint64 id) { seller.ask("addAuthorizeEbook", {{"mediaId", id}}, lin); }
    // Keeps the loan but puts its deadline just before the seller's own clock, so it counts as run
    // out at once.
    void endLoan(qint64 id) {
        seller.world().run("UPDATE loans SET deadline = ? WHERE userId = ? AND bookId = ?",
                           {seller.world().now() - 1000, lin, id});
    }
    // Gold comes first, silver second.
    std::pair<qint64, qint64> bells(qint64 user) {
        const standin::Bells bells = standin::bellsOf(seller.world(), user);
        return {bells.gold, bells.silver};
    }
    static std::pair<qint64, qint64> goldAndSilver(qint64 gold, qint64 silver) { return {gold, silver}; }
};
