/*
 * Keeps five image views for its whole life: setModel changes only their pictures, layoutSubviews
 * only their places.
 */
#include "app/Shared/Activities/ReadTrainsView.h"

#include "app/ZQFramework/Category/ImageURLFormatter.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIScreen.h"

REGISTER_CLASS(ReadTrainsView)

ReadTrainsView::ReadTrainsView() {
    for (int slot = 0; slot < 5; ++slot) {
        coverViews << make<UIImageView>();
        addSubview(coverViews.last());
    }
}

void ReadTrainsView::setModel(const QList<Ref<Trainings>>& trainings) {
    for (int slot = 0; slot < coverViews.size(); ++slot) {
        // Past the end of the list value() gives null, and that slot's picture is cleared, so a
        // shorter list leaves no covers of the one before.
        const Ref<Trainings> training = trainings.value(slot);
        coverViews[slot]->setImageWithURL(
            training ? ImageURLFormatter::formatEBookCoverURL(training->coverPic, {112, 160}) : QString(),
            training ? UIImage::imageNamed("bookcover-112x160") : UIImage());
    }
}

void ReadTrainsView::layoutSubviews() {
    UIView::layoutSubviews();
    const double coverWidth = UIScreen::mainScreen().bounds().width() * 56 / 375;
    // The first cover touches the left edge and the last the right. On a screen 375 wide a cover
    // is 56 by 80; in a view 345 wide the step is 289 / 4 = 72.25.
    const double step = (width() - coverWidth) / (coverViews.size() - 1);
    for (int slot = 0; slot < coverViews.size(); ++slot)
        coverViews[slot]->setFrame({slot * step, 0, coverWidth, coverWidth * 10 / 7});
}

#include "moc_ReadTrainsView.cpp"
