#include "app/Shelf/CloudPages/ZQCloudBorrowBooksViewController.h"

#include "app/Services/Library/Cloud/ZQBSCloudBookHelper.h"
#include "app/Services/Library/Cloud/ZQCloudShelfHelper.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/ZQ50API/Wallet/Purchase.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/NSDictionaryObject.h"
#include "app/ZQFramework/Category/UIAlertViewExtension.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(ZQCloudBorrowBooksViewController)

namespace {
const QString paidMessage = "支付成功，刷新看看";
}

QString ZQCloudBorrowBooksViewController::promptValueOnPromptType(int code, PromptPart part) {
    if (code != emptyResult) return ZQCloudBooksBaseViewController::promptValueOnPromptType(code, part);
    return QStringList{"blank_wodedushu_jieyue", "免费的便宜必须占！", "去书城逛逛"}.value(part);
}

Ref<UICollectionViewCell> ZQCloudBorrowBooksViewController::cellForItem(UICollectionView*,
                                                                        const NSIndexPath& path) {
    const ZQCloudBorrowBook& loan = *loans->borrowBooks[path.row];
    const auto cell = bookCell(loan.bookName, loan.coverPic);
    cell->bindEBook(getValidateEbookFromBookShelf(loan.productId));
    cell->nameLabel->setNumberOfLines(1); // the time left stands in the second line
    cell->subTitleLabel->setText(
        ZQBSCloudBookHelper::expiredTimeStringWithBorrowCreateTime(loan.start(), loan.duration()));
    return cell;
}

void ZQCloudBorrowBooksViewController::didTapItem(int item) {
    const Ref<ZQCloudBorrowBook> loan = loans->borrowBooks[item];
    shownCell(item).handleTap(
        getValidateEbookFromBookShelf(loan->productId), [&] { return recordToDownload(loan); },
        [&](const Ref<ZQEBook>& row) { loan->isExpired() ? renewOrBuyBook(loan) : openBook(row); });
}

Ref<ZQEBook> ZQCloudBorrowBooksViewController::recordToDownload(const Ref<ZQCloudBorrowBook>& loan) {
    if (loan->isExpired())
        renewOrBuyBook(loan);
    else if (loan->isReturnBook)
        ZQHUD::alertWithMessage("您已归还此书！", view());
    else
        return ZQCloudShelfHelper::eBookWithBorrowBook(*loan);
    return nullptr;
}

void ZQCloudBorrowBooksViewController::renewOrBuyBook(const Ref<ZQCloudBorrowBook>& loan) {
    constexpr int fromRenewal = 0;
    const auto product = NSDictionaryObject::objectWithNSDictionary({{"saleId", loan->saleId},
                                                                     {"bookId", loan->productId},
                                                                     {"imageURL", loan->coverPic + ""},
                                                                     {"title", loan->bookName},
                                                                     {"author", loan->authorName + ""},
                                                                     {"count", 1}});
    IapManager::defaultIapManager()
        .renewBookWithProductId(product, fromRenewal)
        .continueWith(this, [this, loan](const IapManager::Result& purchase) {
            purchase.error() ? renewalFailed(purchase.error()) : renewed(*loan, purchase.result());
            collectionView->reloadData();
        });
}

void ZQCloudBorrowBooksViewController::renewed(ZQCloudBorrowBook& loan, const QVariantMap& result) {
    if (result["code"] == IapManager::Bought) showWithTitle("提示", paidMessage);
    if (result["code"] != IapManager::Renewed) return;
    const auto answer = refIn<PurchaseRequest>(result["result"]);
    loan.creationDate = double(answer->createDate);
    loan.deadline = double(answer->createDate + answer->borrowDuration);
    loan.isReturnBook = false;
    ZQBorrowBooksBusiness::checkLocalBookAuthorityWithBook(loan);
    ZQHUD::alertWithMessage("续借成功");
}

void ZQCloudBorrowBooksViewController::renewalFailed(const Error& error) {
    switch (error.code) {
    case IapManager::Owned:
        showWithTitle("提示", paidMessage);
        break;
    case IapManager::OffSale:
        showWithTitle("提示", "抱歉，该图书已经下架，您不能购买。", nullptr, 0, "关闭");
        break;
    case IapManager::Network:
        ZQHUD::alertWithMessage("网络连接失败，请检查您的网络。");
        break;
    case IapManager::TooFewBells: // the recharge page is open
    case IapManager::Declined:
        break;
    default:
        showWithTitle("提示", "交易未成功,请重新购买");
    }
}

#include "moc_ZQCloudBorrowBooksViewController.cpp"
