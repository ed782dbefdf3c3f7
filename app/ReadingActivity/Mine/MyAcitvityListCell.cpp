/*
 * Shows an activity as a card by handing the row's model to an ActivityDisplayView above a
 * stretched shadow.
 */
#include "app/ReadingActivity/Mine/MyAcitvityListCell.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(MyAcitvityListCell)

void MyAcitvityListCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    // Caps of 10 keep the shadow's corners undistorted at any card size.
    backImageView->setImage(UIImage::imageNamed("MyActivityCellShadow").stretchableImage(10, 10));
}

void MyAcitvityListCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    activityDisplayView->setActivityModel(refIn<Activitylist>(model));
}

#include "moc_MyAcitvityListCell.cpp"
