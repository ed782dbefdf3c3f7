/*
 * Fills the labels and the picture of two gift alerts from their models, once the base class has
 * taken the model.
 */
#include "app/Shared/Gifts/GiftAlerts.h"

#include "app/ZQ50API/Friends/BookGiftPacket.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQMediaPacketView)
REGISTER_CLASS(ZQReceiveBookSuccessView)

void ZQMediaPacketView::setModel(const QVariant& model) {
    AlertContentView::setModel(model);
    const auto result = refIn<ZQMediaPacketStausRequest>(model);
    // A model of another type leaves the labels as they were.
    if (!result) return;
    headImgView->setImageWithURL(result->custImg);
    textLabel->setText(QString("来自%1的赠书").arg(result->nickName));
    detailTextLabel->setText(result->advice);
    // A total of 3 reads "共3本".
    countLabel->setText(QString("共%1本").arg(result->total));
}

void ZQReceiveBookSuccessView::setModel(const QVariant& model) {
    AlertContentView::setModel(model);
    textLabel->setText(model.toString());
}

#include "moc_GiftAlerts.cpp"
