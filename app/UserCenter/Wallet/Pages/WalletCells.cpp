/*
 * Turns wallet records into the texts and colours of table rows. Each setModel passes the model to
 * the base class, takes the record out of it and stops if there is none of the expected type. The
 * helpers at the top tell apart two forms of date, written text and counted milliseconds. Since a
 * cell can be given another model later, whatever depends on the record is set in both directions.
 */
#include "app/UserCenter/Wallet/Pages/WalletCells.h"

#include "app/ZQ50API/MyScore.h"
#include "app/ZQ50API/Wallet/Account.h"
#include "app/ZQ50API/Wallet/Cards.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/Classes.h"
#include "platform/core/DateFormat.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(ZQGoldenBellCell)
REGISTER_CLASS(ZQSilverBellCell)
REGISTER_CLASS(ZQMyGiftCardCell)
REGISTER_CLASS(ZQMyGiftTicketCell)
REGISTER_CLASS(ZQMyScoreCell)

namespace {
// Text that isn't a whole number reads as 0.
QString bellCount(const QString& number) {
    return ZQ50Formater::stringFromUnroundingNumber(number.toLongLong());
}
QString dayText(const QDateTime& date) { return DateFormat::text(date, "yyyy.MM.dd"); }
QDateTime writtenDate(const QString& text) { return DateFormat::date(text, "yyyy-MM-dd HH:mm:ss"); }
// Digits that count milliseconds since 1970; using writtenDate on them would give no valid date.
QDateTime countedDate(const QString& text) { return QDateTime::fromMSecsSinceEpoch(text.toLongLong()); }

QString validUntil(const QString& endDate) {
    return "有效期至：" + DateFormat::text(writtenDate(endDate), "yyyy.MM.dd HH:mm:ss");
}
}

void ZQGoldenBellCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto record = refIn<GoldenBellDetailModel>(model);
    if (!record) return;
    topUpNumberLabel->setText(bellCount(record->consumeMoney));
    topUpDateLabel->setText(dayText(countedDate(record->creationDate)));
}

void ZQSilverBellCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto record = refIn<SilverBellDetailModel>(model);
    if (!record) return;
    // The image name matters only for bells that can't be spent; those not used up count as
    // overdue.
    showAvailability(record->kind() == SilverBellDetailModel::Available,
                     record->kind() == SilverBellDetailModel::UsedUp ? "MyWallet_SilverBellUsed"
                                                                     : "MyWallet_SilverBellOverdue");
    activityName->setText(record->activityName);
    surplusMoney->setText(bellCount(record->surplusMoney));
    // The face value is struck through once part of it is spent: 100 with 40 left is struck, 100
    // with 100 left isn't. The two are compared as texts, not as numbers.
    faceValue->setAttributedText(NSAttributedString(
        bellCount(record->faceValue),
        {{NSStrikethroughStyleAttributeName, int(record->faceValue != record->surplusMoney)}}));
    // The record gives its end as a count but its start as written text, hence the two different
    // helpers in the next line.
    const QDateTime expiry = countedDate(record->effectiveDate);
    availableTime->setText(dayText(writtenDate(record->creationDateString)) + " - " + dayText(expiry));
    // Both sides are in seconds, and the server's time is used so that a wrong clock on the device
    // doesn't shift the result.
    const double left = double(expiry.toSecsSinceEpoch()) - serversTime();
    // A day has 86400 seconds and parts of one are dropped: 216000 seconds left, two and a half
    // days, show as 2. Past the end it stays at 0.
    remainTime->setText(QString("还剩%1天").arg(std::max<qint64>(0, qint64(left / 86400))));
}

void ZQSilverBellCell::showAvailability(bool isAvailable, const QString& statusImage) {
    contentBackgroundView->setBackgroundColor(isAvailable ? Look::surface() : QColor(184, 189, 198));
    backgroundImageView->setImage(
        UIImage::imageNamed(isAvailable ? "MyWallet_SilverBell" : "MyWallet_SilverBellUnavailable"));
    // An empty image takes away the mark that an earlier record may have left.
    statusImageView->setImage(isAvailable ? UIImage() : UIImage::imageNamed(statusImage));
    // Reaches only labels directly inside the background view, not those nested deeper.
    for (const auto& view : contentBackgroundView->subviews())
        if (auto* label = qobject_cast<UILabel*>(view.get()))
            label->setTextColor(isAvailable ? QColor(51, 51, 51) : QColor(Qt::white));
    // Has to follow the loop, which would otherwise paint the remaining amount like the other
    // labels.
    if (isAvailable) surplusMoney->setTextColor(QColor(255, 78, 78));
}

void ZQMyGiftCardCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto card = refIn<GiftCardModel>(model);
    if (!card) return;
    // An empty value stays empty instead of becoming a zero amount; "12.5" becomes "12.50" after
    // the currency mark.
    const auto amount = [&](const QString& value) {
        return value.isEmpty() ? value : card->moneyType + QString::number(value.toDouble(), 'f', 2);
    };
    lblRemainPrice->setText(amount(card->remainValue));
    lblOriginPrice->setText(amount(card->faceValue));
    // Compared as numbers, so "50" and "50.00" count as equal and the original price isn't struck.
    const bool isWhole = card->remainValue.toDouble() == card->faceValue.toDouble();
    // The line is made invisible rather than removed, and takes the text's colour when it shows.
    lblOriginPrice->setStrikeColor(isWhole ? QColor(Qt::transparent) : lblOriginPrice->textColor());
    lblAvailableDate->setText(validUntil(card->endDate));
}

void ZQMyGiftTicketCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto ticket = refIn<GiftTicketModel>(model);
    if (!ticket) return;
    valueLabel->setText(ZQ50Formater::yuanText(ticket->couponMoney.toDouble()));
    nameLabel->setText(ticket->couponName.isEmpty() ? "礼券" : ticket->couponName);
    const double least = ticket->couponMinUseValue.toDouble();
    // A minimum of 0, or a text that is no number and so reads as 0, means no condition, and the
    // label is emptied.
    conditionLabel->setText(least > 0 ? "满" + ZQ50Formater::stringForPrice(least) + "元可用" : QString());
    lblAvailableDate->setText(validUntil(ticket->endDate));
}

void ZQMyScoreCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto item = refIn<ZQScoreItem>(model);
    if (!item) return;
    reasonLabel->setText(item->actionTypeDesc);
    timeLabel->setText(
        ZQ50Formater::dateTimeStringWithDate(QDateTime::fromMSecsSinceEpoch(item->creationDate)));
    // The plus flag writes the sign for gains too: 5 gives "+5" and -20 gives "-20".
    scoreLabel->setText(QString::asprintf("%+lld", item->integral));
}

#include "moc_WalletCells.cpp"
