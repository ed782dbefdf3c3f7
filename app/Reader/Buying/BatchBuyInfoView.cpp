/*
 * Shows what a batch costs and passes the yes on. setBuyInfo keeps the info, turns it into rows
 * and sizes the table, which then fetches its cells through cellForRow. The one button serves both
 * buying and recharging: its title follows isAffordable, but a tap hands over the same info either
 * way, and the receiver of buyBtnActionBlock has to check the balance itself.
 */
#include "app/Reader/Buying/BatchBuyInfoView.h"

#include "app/Reader/Buying/BookOrderPopView.h"
#include "app/ZQFramework/Category/UIColorZQ.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(BatchBuyInfoCell)
REGISTER_CLASS(BatchBuyInfoView)

namespace {
QList<ZQBatchBuyDetailInfo> priceRows(const ZQBatchBuyInfo& info) {
    const QString count = info.infoType == ZQBatchBuyInfo::CartoonEpisodes ? "%1话" : "%1章";
    // A negative count is shown as 0.
    return {{"需购章节：", count.arg(std::max<qint64>(0, info.needBuyChapterCount))},
            {"应付总额：", QString("%1铃铛").arg(info.needPay), UIColor::zqRedColor()},
            {"当前余额：", QString("%1铃铛").arg(info.totalAccountMoney()), UIColor::zqRedColor()}};
}
}

// Cells are reused, so each label is set every time, even to empty text. Otherwise a row could
// keep what an earlier one showed.
void BatchBuyInfoCell::setDetailInfo(const ZQBatchBuyDetailInfo& row) {
    const auto orText = [](const QColor& color) { return color.isValid() ? color : Look::text(); };
    titleLabel->setText(row.title);
    detailLabel1->setText(row.detailText1);
    detailLabel1->setTextColor(orText(row.detailText1Color));
    // Takes the colour just given to the label, so it has to come after setTextColor.
    detailLabel1->setStrikeColor(row.showMidDetailText1Line ? detailLabel1->textColor() : Qt::transparent);
    detailLabel2->setText(row.detailText2);
    detailLabel2->setTextColor(orText(row.detailText2Color));
    discountLabel->setText(row.discountInfo);
}

BatchBuyInfoView::BatchBuyInfoView() : ZQXibView(QRectF(0, 0, BookOrderPopView::cardWidth, 260)) {
    loadView();
    tableView->setDataSource(this);
}

void BatchBuyInfoView::setBuyInfo(const Ref<ZQBatchBuyInfo>& info,
                                  const QList<ZQBatchBuyDetailInfo>& furtherRows) {
    buyInfo = info;
    tipLabel->setText(info->batchBuyInfoTip());
    buyButton->setTitle(info->isAffordable() ? "确认购买" : "余额不足，请充值");
    data = priceRows(*info) + furtherRows;
    // Each row counts 25 and the margin 20: three price rows and two further ones make 145.
    tableViewHCons->setConstant(25.0 * double(data.size()) + 20);
    tableView->reloadData();
}

Ref<UITableViewCell> BatchBuyInfoView::cellForRow(UITableView* table, const NSIndexPath& path) {
    const auto cell = table->dequeueReusableCell("BatchBuyInfoCell");
    static_cast<BatchBuyInfoCell&>(*cell).setDetailInfo(data.value(path.row));
    return cell;
}

void BatchBuyInfoView::buyButtonClicked() {
    if (buyInfo && buyBtnActionBlock) buyBtnActionBlock(*buyInfo);
}

#include "moc_BatchBuyInfoView.cpp"
