/*
 * Writes a guide whose title, text and books live in a draft. The two fields are bound to it.
 * Adding or removing a book writes a new list to the draft and leaves the books field alone; the
 * draft's callback then runs takeBooks, which refills that field and shows the rows. publish
 * checks the input and the sign-in, sends through the draft and closes the page on success.
 */
#include "app/BookStore/Guide/CreateStrategyController.h"

#include "app/BookStore/Guide/StrategyBookPickerController.h"
#include "app/Common/SignInFirst.h"
#include "app/Services/Posting/Composing.h"
#include "app/ZQ50API/Channel/ChannelActions.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Controller/Stacked.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(StrategyChosenBookCell)
REGISTER_CLASS(CreateStrategyController)

namespace {
// Turns the models into maps from property name to value, a plain form the draft can hold.
// takeBooks reverses it by setting the same names, and also uses it to compare two lists.
QVariantList archived(const QList<Ref<StrategySearchBookModel>>& books) {
    QVariantList kept;
    for (const Ref<StrategySearchBookModel>& book : books) {
        QVariantMap values;
        for (const QString& name : ownProperties(StrategySearchBookModel::staticMetaObject))
            values[name] = book->valueForKey(name);
        kept << values;
    }
    return kept;
}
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
    draft->bind(*titleField, "title");
    draft->bind(*contentView, "content");
    // The books passed to the page are set aside, because from here on the field mirrors the
    // draft. With A in the draft and A and B given, only B is added, and checking hasBook first
    // spares the user the tip about A.
    const auto given = std::exchange(books, {});
    draft->follow(this, [this] { takeBooks(); });
    for (const Ref<StrategySearchBookModel>& book : given)
        if (!hasBook(*book)) addBook(book);
    titleField->becomeFirstResponder();
}

void CreateStrategyController::viewDidDisappear(bool animated) {
    ZQTableContentWithProxyViewController::viewDidDisappear(animated);
    // Nothing is cleared or told while the page is merely covered, as by the book picker, or while
    // the draft is being sent.
    if (isStacked(*this) || draft->isOnItsWay()) return;
    // Books alone do not keep a draft: with both texts empty it is cleared even if some were
    // chosen.
    if (titleField->text().isEmpty() && contentView->text().isEmpty()) return draft->clear();
    tellWhetherDraftIsSaved();
}

void CreateStrategyController::takeBooks() {
    const QVariantList kept = draft->value("books").toList();
    // The callback is for the whole draft, so a change of the title may lead here too. Equal lists
    // end it, and the rows are not rebuilt for nothing.
    if (kept == archived(books)) return;
    books.clear();
    for (const QVariant& values : kept) {
        books << make<StrategySearchBookModel>();
        for (const auto& [name, value] : values.toMap().asKeyValueRange())
            books.last()->setValueForKey(value, name);
    }
    showBooks();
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
    draft->set("books", archived(books + QList{book}));
}

void CreateStrategyController::handleStrategyChosenBookCellEvent(StrategyChosenBookCell* cell,
                                                                 const NSIndexPath&, int event, UIView*) {
    if (event != StrategyChosenBookCell::RemoveTapped) return;
    auto others = books;
    // showBooks gave the row the very Ref that is in the list, so removeOne finds it.
    others.removeOne(refIn<StrategySearchBookModel>(cell->model()));
    draft->set("books", archived(others));
}

bool CreateStrategyController::hasBook(const StrategySearchBookModel& book) const {
    // The mediaId alone decides: two records with the same one are the same book, even if their
    // titles differ.
    return std::ranges::any_of(books, [&](const auto& each) { return each->mediaId == book.mediaId; });
}

QString CreateStrategyController::whatIsMissing() const {
    // Checked from the top of the form down, so the user hears of one gap at a time. Spaces alone
    // count as empty.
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
    // This captures the local mediaIds by reference, so it must run before publish returns.
    const auto send = [&] {
        const QString title = titleField->text().trimmed(), content = contentView->text().trimmed();
        return ZQ50API::publishStrategy(title, content, mediaIds, channelID,
                                        draft->requestId({title, content}));
    };
    coverScreenWhile(this, keepWhile(this, draft->send(send))).then(this, [this](const auto&) {
        // The page is popped last, after the notification has been posted and the message shown.
        NotificationCenter::shared().post(PublishGuideSuccessNotification);
        ZQHUD::alertWithMessage("攻略发布成功");
        ZQRoute::route().popView(this);
    });
}

#include "moc_CreateStrategyController.cpp"
