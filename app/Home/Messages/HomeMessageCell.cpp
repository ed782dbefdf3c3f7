/*
 * Builds the swipe button of a message row and fills the labels from a stored message. setModel
 * does the common part and then calls showMessage, where a subclass adds its picture or replaces
 * texts.
 */
#include "app/Home/Messages/HomeMessageCell.h"

#include "app/Home/HomeBusiness.h"
#include "platform/core/Properties.h"

void HomeMessageCell::awakeFromNib() {
    ZQ50SwipeTableViewCell::awakeFromNib();
    const auto remove = UIButton::buttonWithType(UIButton::Custom);
    remove->setTitle("删除");
    remove->setFont(UIFont::fontWithName("FZLTHK--GBK1-0", 14));
    remove->setTitleColor(Qt::white);
    remove->UIView::setBackgroundColor({255, 78, 78});
    setRightUtilityButtons({remove}, 55);
}

void HomeMessageCell::setModel(const QVariant& model) {
    ZQ50SwipeTableViewCell::setModel(model);
    const auto message = refIn<ZQHomeMsgDBModel>(model);
    // A model of another type leaves the labels alone, so a subclass can fill them from its own
    // record.
    if (!message) return;
    if (titleLabel) titleLabel->setText(message->title);
    descLabel->setText(message->descriprionContent);
    timeLabel->setText(HomeBusiness::homeTimeProcess(message->time));
    // Comes last, so that what a subclass sets wins over the texts above.
    showMessage(*message);
}

void HomeMessageCell::showCover(const QString& address, const QString& placeholder) {
    coverImage->setImageWithURL(address, UIImage::imageNamed(placeholder));
}

#include "moc_HomeMessageCell.cpp"
