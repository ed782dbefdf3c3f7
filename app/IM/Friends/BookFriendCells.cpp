/*
 * Fills the cells for lists of people. Two of them pass a reader on to their BookFriendView and
 * differ in where a tap on its button goes: ZQBookFriendTableViewCell calls the block of its row,
 * while ZQNearPeopleCell raises an event. ZQSearchAddCell shows a name and a number instead, with
 * the typed part coloured.
 */
#include "app/IM/Friends/BookFriendCells.h"

#include "app/ZQ50API/Friends/BookFriends.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(ZQBookFriendTableViewCell)
REGISTER_CLASS(ZQNearPeopleCell)
REGISTER_CLASS(ZQSearchAddCell)

Ref<ZQBookFriendTableViewCell> ZQBookFriendTableViewCell::cellIn(UITableView& table,
                                                                 const QString& identifier,
                                                                 const Object* reader,
                                                                 const Block& btnClicked) {
    const Ref<UITableViewCell> reused = table.dequeueReusableCell(identifier);
    // The cast is unchecked, so the identifier must be registered for this class.
    const Ref cell(static_cast<ZQBookFriendTableViewCell*>(reused.get()));
    cell->setCellWithModel(reader);
    // Set at each use, since a reused cell still has the block of its former row.
    cell->btnClickedBlock = btnClicked;
    return cell;
}

void ZQBookFriendTableViewCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    const auto clicked = [this] {
        // Runs a copy, so the block survives if it causes btnClickedBlock to be replaced.
        if (const Block block = btnClickedBlock) block();
    };
    friendView->statusBtn->addTarget(this, clicked, UIControl::TouchUpInside);
}

void ZQBookFriendTableViewCell::setCellWithModel(const Object* reader) {
    const auto row = qobject_cast<const ZQ50TableViewCellViewModel*>(reader);
    friendView->show(row ? refIn<RecommendBookFriendModel>(row->model).get() : reader);
}

void ZQNearPeopleCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    friendView->statusBtn->addTarget(
        this, [this] { notifyEvent(RelationTapped); }, UIControl::TouchUpInside);
}

void ZQNearPeopleCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    friendView->show(refIn<RecommendBookFriendModel>(model).get());
}

void ZQSearchAddCell::show(const QString& name, const QString& phoneNumber, const QString& typed) {
    nameLabel->setText(name);
    NSAttributedString number(phoneNumber);
    // With "55" typed, "12553" is coloured from place 2 for 2 characters. A number without the
    // typed text gives -1 and stays plain.
    if (const qsizetype place = phoneNumber.indexOf(typed); place >= 0)
        number.addAttribute(NSForegroundColorAttributeName, QColor(0, 116, 225), {place, typed.size()});
    phoneLabel->setAttributedText(number);
}

#include "moc_BookFriendCells.cpp"
