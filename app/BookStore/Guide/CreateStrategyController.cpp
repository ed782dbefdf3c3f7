#include "app/BookStore/Guide/CreateStrategyController.h"

#include "app/BookStore/Guide/StrategyBookPickerController.h"
#include "app/Common/SignInFirst.h"
#include "app/ZQ50API/Channel/ChannelActions.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(StrategyChosenBookCell)
REGISTER_CLASS(CreateStrategyController)

Schemes CreateStrategyController::schemes() const {
    return {{"channelID", {Scheme::Optional, "NSString"}}, {"books", {Scheme::Optional, "NSArray"}}};
}

void CreateStrategyController::buildData() {
    business = make<ZQBusiness>();
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 84;
}

void CreateStrategyController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    showBooks();
}

void CreateStrategyController::showBooks() {
    CellViewModels rows;
    for (const Ref<StrategySearchBookModel>& book : books)
        rows << ZQ50TableViewCellViewModel::modelWithNib("StrategyChosenBookCell", book);
    proxy->reset();
    business->setModel(QVariant::fromValue(rows));
}

void CreateStrategyController::pickBook() {
    view()->endEditing();
    const auto page = instantiateController("sb://RecommendBook/StrategyBookPickerController");
    connect(qobject_cast<StrategyBookPickerController*>(page.get()), &StrategyBookPickerController::picked,
            this, &CreateStrategyController::addBook);
    ZQRoute::route().pushView(page);
}

void CreateStrategyController::addBook(const Ref<StrategySearchBookModel>& book) {
    if (std::ranges::any_of(books, [&](const auto& each) { return each->mediaId == book->mediaId; }))
        return ZQHUD::tipWithMessage("这本书已经在攻略里了");
    books << book;
    showBooks();
}

void CreateStrategyController::handleStrategyChosenBookCellEvent(StrategyChosenBookCell* cell,
                                                                 const NSIndexPath&, int event, UIView*) {
    if (event != StrategyChosenBookCell::RemoveTapped) return;
    books.removeOne(refIn<StrategySearchBookModel>(cell->model()));
    showBooks();
}

QString CreateStrategyController::whatIsMissing() const {
    if (titleField->text().trimmed().isEmpty()) return "请填写标题";
    if (contentView->text().trimmed().isEmpty()) return "请填写正文";
    return books.isEmpty() ? "请至少添加一本书" : QString();
}

void CreateStrategyController::publish() {
    view()->endEditing();
    if (const QString missing = whatIsMissing(); !missing.isNull()) return ZQHUD::tipWithMessage(missing);
    if (!isSignedInOrLogIn()) return;
    QStringList mediaIds;
    for (const Ref<StrategySearchBookModel>& book : books)
        mediaIds << book->mediaId;
    const auto sent = sendOnce(*this, "publish", [&] {
        return ZQ50API::publishStrategy(titleField->text().trimmed(), contentView->text().trimmed(), mediaIds,
                                        channelID);
    });
    alertOnFailure(coverScreenWhile(this, sent)).then(this, [this](const auto&) {
        ZQHUD::alertWithMessage("攻略发布成功");
        ZQRoute::route().popView(this);
    });
}

#include "moc_CreateStrategyController.cpp"
