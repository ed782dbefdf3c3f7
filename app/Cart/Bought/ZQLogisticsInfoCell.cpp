/*
 * Draws one stop of a parcel's track, whose position decides its connecting lines, picture and
 * text colour.
 */
#include "app/Cart/Bought/ZQLogisticsInfoCell.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/UILabel.h"

REGISTER_CLASS(ZQLogisticsInfoCell)

void ZQLogisticsInfoCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    const int position = model.toMap()["currentPostion"].toInt();
    const bool isCurrent = position == Latest || position == Only;
    // The line is broken at the ends of the track: the first stop has none above, the last none
    // below.
    upSeperateLineView->setHidden(isCurrent);
    downSeparateLineView->setHidden(position == Earliest || position == Only);
    imgStatus->setImage(UIImage::imageNamed(position == Latest ? "gerenzhongxin_wuliuxinxi_xuanzhong"
                                                               : "gerenzhongxin_wuliuxinxi_daixuan"));
    // Each bound view must be a UILabel, because the result of the cast is used directly.
    for (const Ref<UIView>& label : bindViews)
        qobject_cast<UILabel*>(label.get())->setTextColor(isCurrent ? Look::accent() : QColor(Qt::black));
}

#include "moc_ZQLogisticsInfoCell.cpp"
