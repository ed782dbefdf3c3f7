#include "app/BookStore/Detail/Cells/BookBarCells.h"

#include "app/ZQ50API/Bar/BarRecords.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(BookBarHeaderCell)
REGISTER_CLASS(BookBarMemberCountCell)
REGISTER_CLASS(BookBarEmptyCell)
REGISTER_CLASS(BookBarPostCell)

void BookBarHeaderCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    const bool hasBar = !valueAtPath(model, "fans").toString().isEmpty();
    flagView->setHidden(!hasBar);
    postButton->setHidden(!hasBar);
}

void BookBarMemberCountCell::awakeFromNib() {
    ZQ50BindableTableViewCell::awakeFromNib();
    connect(memberLabel.get(), &UILabel::linkTapped, this, [this] { notifyEvent(0, memberLabel); });
}

void BookBarMemberCountCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    const auto bar = refIn<BarDetailInfoModel>(model);
    if (!bar) return;
    const QString number = QString::number(bar->memberNum);
    memberLabel->setText(number + "个书友正在吧中热烈讨论这本书");
    memberLabel->addLink("memberCount", {0, number.size()});
}

void BookBarPostCell::awakeFromNib() {
    ZQ50BindableTableViewCell::awakeFromNib();
    for (const auto& view : authorViews)
        tapGestureSignal(view.get()).subscribe(this, [this](auto) { notifyEvent(Author); });
    for (int index = 0; index < pictureViews.size(); ++index)
        tapGestureSignal(pictureViews[index].get()).subscribe(this, [this, index](auto) {
            notifyEvent(Picture, pictureViews[index], index);
        });
}

void BookBarPostCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    const auto post = refIn<BarPostListModel>(model);
    if (!post) return;
    timeLabel->setText(
        ZQ50Formater::dateStringWithDate(QDateTime::fromMSecsSinceEpoch(post->createDateLong)));
    setCollapsed(titleLabel.get(), post->title.isEmpty());
    setCollapsed(contentLabel.get(), post->content.isEmpty());
    setCollapsed(picturesView.get(), post->imgList.isEmpty());
    for (int index = 0; index < pictureViews.size(); ++index) {
        pictureViews[index]->setHidden(index >= post->imgList.size());
        if (index < post->imgList.size() && !isTemplateLayoutCell)
            pictureViews[index]->setImageWithURL(post->imgList[index]);
    }
}

#include "moc_BookBarCells.cpp"
