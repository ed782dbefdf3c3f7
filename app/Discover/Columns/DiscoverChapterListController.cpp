#include "app/Discover/Columns/DiscoverChapterListController.h"

#include "app/Discover/Columns/DiscoverChapterListItemCell.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/Columns.h"
#include "app/Services/Posting/Notifications.h"
#include "app/Services/Posting/PraiseCommentBusiness.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(DiscoverChapterListController)

void DiscoverChapterListController::buildData() {
    business = column;
    ZQTableContentViewController::buildData();
    const auto events =
        CellEvent::command(this, [this](const CellEvent& event) { handleTableCellEvent(event); });
    proxy = make<ZQ50TableViewWithSectionProxy>(tableView.get(), cellViewModelsOf(column.get()), 250, events);
    proxy->setSectionViewType(ZQ50TableViewWithSectionProxy::DateHeader);
    NotificationCenter::shared().addObserver(
        this, QuitChapterDetailNotification, [this](const Notification& left) {
            changeCards(left.userInfo["digestID"].toString(), left.userInfo["praise"].toBool(),
                        left.userInfo["comment"].toLongLong());
        });
}

void DiscoverChapterListController::buildUI() {
    ZQTableContentViewController::buildUI();
    const QString name = columnName(targetSource);
    setTitle(name.isNull() ? "文章列表" : name);
    setEnableRefreshAccessory(true);
    loadData({});
}

void DiscoverChapterListController::loadData(const QVariant& cursor) {
    showLoading(
        column->loadData(cursor, targetSource, proxy.get()).then(this, [this](Nothing) { followCursor(); }));
}

void DiscoverChapterListController::followCursor() {
    if (proxy->cellViewModels.isEmpty()) return;
    setBegin(refIn<DiscoverChapterListItemModel>(proxy->cellViewModels.last()->model)->sortPage);
    setHasMoreData(column->bHasMoreData);
}

void DiscoverChapterListController::handleTableCellEvent(const CellEvent& event) {
    auto* cell = qobject_cast<DiscoverChapterListItemCell*>(event.cell.get());
    if (!cell) return;
    const auto card = cell->card();
    switch (event.number) {
    case DiscoverChapterListItemCell::Praise:
        return praise(card->digestId);
    case DiscoverChapterListItemCell::Comments:
        openArticlePage({.source = targetSource, .id = card->digestId, .showsComments = true});
        return column->readWithID(card->digestId);
    case CellEvent::Selected:
        openArticlePage({.source = targetSource, .id = card->digestId});
        card->bRead = true;
        cell->setReaded();
        return column->readWithID(card->digestId);
    }
}

void DiscoverChapterListController::praise(const QString& digestId) {
    column->praiseDigestWithDigestId(digestId, targetSource).continueWith(this, [=, this](const auto& sent) {
        const Ref<PraiseCommentRequest> gains = sent.result();
        if (gains) changeCards(digestId, true);
        ZQHUD::alertWithMessage(gains ? "点赞成功！" + gainsText(gains->experience, gains->integral)
                                      : sent.error().message,
                                view());
    });
}

void DiscoverChapterListController::changeCards(const QString& digestId, bool praised,
                                                std::optional<qint64> commentCount) {
    for (const auto& row : proxy->cellViewModels) {
        const auto card = refIn<DiscoverChapterListItemModel>(row->model);
        if (card->digestId != digestId) continue;
        const bool isNewPraise = praised && !card->isPraise;
        if (isNewPraise) {
            card->isPraise = 1;
            card->topCnt = QString::number(card->topCnt.toLongLong() + 1);
        }
        card->replyCnt = commentCount.value_or(card->replyCnt);
        for (const auto& shown : tableView->visibleCells()) {
            auto* cell = qobject_cast<DiscoverChapterListItemCell*>(&*shown);
            if (!cell || cell->card() != card) continue;
            if (isNewPraise) cell->likeIt();
            cell->increaseCommentCountTo(card->replyCnt);
        }
    }
}

#include "moc_DiscoverChapterListController.cpp"
