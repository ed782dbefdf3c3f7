/*
 * Ties a cell's mark to the "checked" value of its model and turns taps on it into choices. A new
 * model leads to followModel(), which renews the subscription that sets the image; a tap leads to
 * check(), which has the group change the marks and then sends the event. check() never touches
 * the image itself.
 */
#include "app/ZQ50UI/Options/ZQ50CheckedTableViewCell.h"

#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQ50CheckedTableViewCell)
REGISTER_CLASS(ZQ50CheckedSwitchTableViewCell)

Object* ZQ50CheckedTableViewCell::checkedModel() const {
    auto* option = qobject_cast<Object*>(objectIn(model()));
    return dynamic_cast<ZQCheckableTableViewCellViewModel*>(option) ? option : nullptr;
}

OptionGroup* ZQ50CheckedTableViewCell::group() const {
    const auto* option = dynamic_cast<ZQCheckableTableViewCellViewModel*>(checkedModel());
    return option ? option->optionsGroup.data() : nullptr;
}

void ZQ50CheckedTableViewCell::awakeFromNib() {
    ZQ50BindableTableViewCell::awakeFromNib();
    if (!checkedImageView) return;
    connect(this, &ZQ50TableViewCell::modelChanged, this, &ZQ50CheckedTableViewCell::followModel);
    tapGestureSignal(checkedImageView.get()).subscribe(this, [this](UITapGestureRecognizer*) { check(); });
}

void ZQ50CheckedTableViewCell::followModel() {
    if (model().isNull()) return;
    // Cancelled before the model's type is looked at, so a reused cell lets go of its earlier
    // option even when the new model is none.
    following.cancel();
    if (!checkedModel()) return;
    following = valuesOf(checkedModel(), "checked").subscribe(this, [this](const QVariant& checked) {
        checkedImageView->setImage(checked.toBool() ? checkedImage : defaultImage);
    });
}

void ZQ50CheckedTableViewCell::check() {
    if (isOptionChecked(checkedModel())) return;
    // The group goes first, so whoever hears the event finds the new choice already made.
    if (group()) group()->selectOption(checkedModel());
    notifyEvent(Chosen, checkedImageView);
}

void ZQ50CheckedSwitchTableViewCell::check() {
    if (!isOptionChecked(checkedModel())) return ZQ50CheckedTableViewCell::check();
    if (group()) group()->unselectOption(checkedModel());
    notifyEvent(Cleared, checkedImageView);
}

#include "moc_ZQ50CheckedTableViewCell.cpp"
