#include "app/BookStore/Guide/CreateStrategyController.h"

#include "app/BookStore/Guide/StrategyBookPickerController.h"
#include "app/Common/Owner.h"
#include "app/Common/SignInFirst.h"
#include "app/ZQ50API/Channel/ChannelActions.h"
#include "app/ZQ50UI/Input/TextDraft.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(StrategyChosenBookCell)
REGISTER_CLASS(CreateStrategyController)

namespace {
QString draftKey() { return Owner::key("strategyDraft"); }
}

Schemes CreateStrategyController::schemes() const {
    return {{"channelID", {Scheme::Optional, "NSString"}}, {"books", {Scheme::Optional, "NSArray"}}};
}

void CreateStrategyController::buildData() {
    business = make<ZQBusiness>();
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 84;
    proxy->showsWholeLists = true;
}

void CreateStrategyController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    loadDraft();
    TextDraft::whenTextMayBeLost(*this, [this] {
        if (!isPublished) saveDraft();
    });
    showBooks();
    titleField->becomeFirstResponder();
}

void CreateStrategyController::viewDidDisappear(bool animated) {
    ZQTableContentWithProxyViewController::viewDidDisappear(animated);
    const bool isStacked = navigationController() && navigationController()->viewControllers().contains(this);
    if (isStacked || isPublished) return;
    saveDraft();
    if (hasText()) ZQHUD::alertWithMessage("您的内容保存成功");
}

void CreateStrategyController::loadDraft() {
    const QVariantMap draft = UserDefaults::standard().object(draftKey()).toMap();
    titleField->setText(draft["title"].toString());
    contentView->setText(draft["content"].toString());
    for (const QVariant& kept : draft["books"].toList()) {
        const auto book = make<StrategySearchBookModel>();
        for (const auto& [name, value] : kept.toMap().asKeyValueRange())
            book->setValueForKey(value, name);
        if (!hasBook(*book)) books << book;
    }
}

bool CreateStrategyController::hasText() const {
    return !titleField->text().isEmpty() || !contentView->text().isEmpty();
}

void CreateStrategyController::saveDraft() {
    if (!hasText()) return UserDefaults::standard().remove(draftKey());
    QVariantList kept;
    for (const Ref<StrategySearchBookModel>& book : books) {
        QVariantMap values;
        for (const QString& name : ownProperties(StrategySearchBookModel::staticMetaObject))
            values[name] = book->valueForKey(name);
        kept << values;
    }
    UserDefaults::standard().set(
        draftKey(),
        QVariantMap{{"title", titleField->text()}, {"content", contentView->text()}, {"books", kept}});
}

void CreateStrategyController::showBooks() {
    CellViewModels rows;
    for (const Ref<StrategySearchBookModel>& book : books)
        rows << ZQ50TableViewCellViewModel::modelWithNib("StrategyChosenBookCell", book);
    business->setModel(QVariant::fromValue(rows));
}

void CreateStrategyController::pickBook() {
    view()->endEditing();
    const auto page = make<StrategyBookPickerController>();
    connect(page.get(), &StrategyBookPickerController::picked, this, &CreateStrategyController::addBook);
    ZQRoute::route().pushView(page);
}

void CreateStrategyController::addBook(const Ref<StrategySearchBookModel>& book) {
    if (hasBook(*book)) return ZQHUD::tipWithMessage("这本书已经在攻略里了");
    books << book;
    showBooks();
}

void CreateStrategyController::handleStrategyChosenBookCellEvent(StrategyChosenBookCell* cell,
                                                                 const NSIndexPath&, int event, UIView*) {
    if (event != StrategyChosenBookCell::RemoveTapped) return;
    books.removeOne(refIn<StrategySearchBookModel>(cell->model()));
    showBooks();
}

bool CreateStrategyController::hasBook(const StrategySearchBookModel& book) const {
    return std::ranges::any_of(books, [&](const auto& each) { return each->mediaId == book.mediaId; });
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
    const auto send = [&] {
        return ZQ50API::publishStrategy(titleField->text().trimmed(), contentView->text().trimmed(), mediaIds,
                                        channelID);
    };
    const auto sent = keepWhile(this, sendOnce(*this, "publish", send));
    sent.then(nullptr, [key = draftKey()](const auto&) { UserDefaults::standard().remove(key); });
    coverScreenWhile(this, sent).then(this, [this](const auto&) {
        isPublished = true;
        ZQHUD::alertWithMessage("攻略发布成功");
        ZQRoute::route().popView(this);
    });
}

#include "moc_CreateStrategyController.cpp"
