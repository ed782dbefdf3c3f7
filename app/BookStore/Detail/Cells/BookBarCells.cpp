/*
 * Fills the rows about a book's bar and passes taps on as cell events.
 */
#include "app/BookStore/Detail/Cells/BookBarCells.h"

#include "app/ZQ50API/Bar/BarRecords.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(BookBarHeaderCell)
REGISTER_CLASS(BookBarMemberCountCell)
REGISTER_CLASS(BookBarEmptyCell)

void BookBarHeaderCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    // An empty "fans" text stands for a book without a bar, which hides the flag and the post
    // button.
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
    // The number opens the sentence, so the link starts at 0 and covers just the digits: for 128
    // it is {0, 3}.
    memberLabel->addLink("memberCount", {0, number.size()});
}

#include "moc_BookBarCells.cpp"
