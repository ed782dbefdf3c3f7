/*
 * Turns receipts of the phone's store into bells, membership days or books. Bells and memberships
 * go through creditReceipt, which looks the product up in `storeProducts` and records the receipt,
 * so that it counts once. Books have no row there: booksOfReceipts reads their ids out of the
 * receipts, getIAPOrderDetail shows which of them the viewer owns, and syncIAPBooks gives them to
 * the member.
 */
#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/wallet/Wallet.h"

// The phone's store. A receipt is its product, a colon and the transaction.
namespace standin {
STANDIN_TABLE(storeProducts, "productId TEXT PRIMARY KEY, price INTEGER, gold INTEGER DEFAULT 0, "
                             "silver INTEGER DEFAULT 0, vipDays INTEGER DEFAULT 0")
// A membership is the `vipDays` of a user's receipts.
STANDIN_TABLE(storeReceipts, "receipt TEXT PRIMARY KEY, userId INTEGER, productId TEXT, vipDays INTEGER, "
                             "created INTEGER")
STANDIN_POSSESSION(storeReceipts)

STANDIN_SEED(storeProducts, users) {
    // Pairs of yuan and silver. Prices are in hundredths of a yuan and gold is given one for one,
    // so 30 yuan is a price of 3000 for 3000 gold and 300 silver.
    const std::pair<int, int> bells[] = {{6, 0}, {12, 100}, {30, 300}, {50, 600}, {98, 1500}, {198, 4000}};
    for (const auto& [yuan, silver] : bells)
        world.insert("storeProducts", {{"productId", QString("Reader_Bells_%1").arg(yuan)},
                                       {"price", yuan * 100},
                                       {"gold", yuan * 100},
                                       {"silver", silver}});
    // Gold and silver stay at their default of 0, which also keeps memberships out of
    // getDepositShowView.
    for (const auto& [days, yuan] : {std::pair{30, 18}, {90, 45}, {365, 148}})
        world.insert(
            "storeProducts",
            {{"productId", QString("Reader_VIP_%1").arg(days)}, {"price", yuan * 100}, {"vipDays", days}});
}

namespace {
constexpr int worthlessReceipt = 10021;

// Their products are "Reader_Book_" and the book's id.
Rows booksOfReceipts(Call& call) {
    Rows books;
    for (const QString& receipt : call.text("receiptData").split(','))
        if (const Row book =
                call.world.find("books", receipt.section(':', 0, 0).section('_', 2).toLongLong()))
            books << book;
    return books;
}
}

STANDIN_ACTION(getDepositShowView) {
    call.viewer();
    return {{"activityInfos",
             call.list(world.rows("SELECT price AS depositMoney, gold AS depositReadPrice, "
                                  "silver AS depositGiftReadPrice, productId AS relationProductId "
                                  "FROM storeProducts WHERE gold > 0 ORDER BY price"))}};
}

STANDIN_ACTION(creditReceipt) {
    const qint64 user = call.user();
    const QString receipt = call.text("receiptData");
    const Row product =
        world.row("SELECT * FROM storeProducts WHERE productId = ?", {receipt.section(':', 0, 0)});
    // The colon is checked apart because section returns the whole text when there is none: a bare
    // "Reader_Bells_6" would find its product without naming a transaction.
    if (!product || !receipt.contains(':')) refuse(worthlessReceipt, "购买凭证无效");
    // A phone that sends a receipt again gets the same answer as the first time, but no more
    // bells.
    if (world.has("SELECT 1 FROM storeReceipts WHERE receipt = ?", {receipt})) return {};
    // vipDays is copied into the receipt, so a membership doesn't depend on the product's later
    // row.
    world.insert("storeReceipts", {{"receipt", receipt},
                                   {"userId", user},
                                   {"productId", product.text("productId")},
                                   {"vipDays", product.number("vipDays")}});
    giveBells(world, user, Bell::Gold, product.number("gold"), "充值");
    giveBells(world, user, Bell::Silver, product.number("silver"), "充值赠送");
    return {};
}

STANDIN_ACTION(getIAPOrderDetail) {
    return {{"ebookList", call.list(booksOfReceipts(call), [&](const Row& book) {
                 return QJsonObject{{"productId", book.text("id")},
                                    {"bookName", book["title"]},
                                    {"author", book["author"]},
                                    {"imgUrl", coverOf(book)},
                                    {"isIapSynced", ownsBook(world, call.viewer(), book.number("id"))}};
             })}};
}

STANDIN_ACTION(syncIAPBooks) {
    const Rows books = booksOfReceipts(call);
    for (const Row& book : books)
        giveBook(world, call.member(), book.number("id"));
    // There is one receipt more than there are commas: for 3 receipts with 2 books found, 2 + 1 -
    // 2 gives 1 failure.
    return {{"successCount", books.size()},
            {"failCount", call.text("receiptData").count(',') + 1 - books.size()}};
}
}
