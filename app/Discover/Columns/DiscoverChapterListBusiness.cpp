/*
 * Loads a column page by page and turns each card into a table row, marked as read or not from a
 * history kept in the user defaults. An answer passes from the request through cardRows into the
 * model, which holds one page at a time; the proxy gathers the pages. The history is a map with
 * article ids as keys, so reading an article twice leaves one entry.
 */
#include "app/Discover/Columns/DiscoverChapterListBusiness.h"

#include "app/Common/Owner.h"
#include "app/ZQ50API/Discover/DiscoverActions.h"
#include "app/ZQ50UI/Table/ZQ50TableViewProxy.h"
#include "platform/core/UserDefaults.h"

namespace {
QString historyKey() { return Owner::key("readHistoryKey"); }

QString cardCellFor(qint64 cardType) {
    // A LargePicture card gives DiscoverChapterType1ListItemCell; a type that is not in the table
    // gives the number 0.
    static const QHash<qint64, int> layouts{
        {CardType::SmallPicture, 2}, {CardType::LargePicture, 1}, {CardType::ThreePictures, 3}};
    return QString("DiscoverChapterType%1ListItemCell").arg(layouts.value(cardType));
}

CellViewModels cardRows(const DiscoverChapterListRequest& answer) {
    const QVariantMap history = DiscoverChapterListBusiness::readHistory();
    CellViewModels rows;
    for (const Ref<DiscoverChapterListItemModel>& card : answer.chapterList) {
        card->bRead = history.contains(card->digestId);
        rows << ZQ50TableViewCellViewModel::modelWithNib(cardCellFor(card->cardType), card);
        rows.last()->sectionIdentifier = card->showStartDateYmdLong;
    }
    return rows;
}
}

AsyncTask<> DiscoverChapterListBusiness::loadData(const QVariant& cursor, TargetSource::Kind targetSource,
                                                  ZQ50TableViewProxy* proxy) {
    const bool isFirst = cursor.toLongLong() == 0;
    const int type =
        targetSource == TargetSource::DailyArticle ? ArticleKind::DailyArticle : ArticleKind::EarlyChapters;
    // The first page asks for "new" without a cursor, a later one for "old" from the cursor on.
    const auto request = ZQ50API::loadChapterListWith("day", type, isFirst ? "new" : "old",
                                                      isFirst ? QString() : cursor.toString());
    stopAsking("later page"); // it belongs to a list that is on its way out
    return (isFirst ? askForContent(request) : ask(request, "later page"))
        .then(this, [=, this, proxy = QPointer(proxy)](const Ref<DiscoverChapterListRequest>& answer) {
            bHasMoreData = answer->hasNext;
            const bool hasCards = proxy && !proxy->cellViewModels.isEmpty();
            // An empty first page leaves the cards on show as they are; only a table without cards
            // gets the error.
            if (isFirst && answer->chapterList.isEmpty()) return hasCards ? void() : setError(emptyError());
            // The old rows go before the new model is set, or the first page would be added below
            // them.
            if (isFirst && proxy) proxy->reset();
            setModel(QVariant::fromValue(cardRows(*answer)));
        });
}

QVariantMap DiscoverChapterListBusiness::readHistory() {
    return UserDefaults::standard().dictionary(historyKey());
}

void DiscoverChapterListBusiness::readWithID(const QString& digestId) {
    QVariantMap history = readHistory();
    history[digestId] = true;
    UserDefaults::standard().set(historyKey(), history);
    UserDefaults::standard().synchronize();
}

#include "moc_DiscoverChapterListBusiness.cpp"
