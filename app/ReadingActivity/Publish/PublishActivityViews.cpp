/*
 * Lays out the header with plan and title and the footer with the reward text, both of which work
 * out their own height. In the header, a change of the title's size or of the plan sets a
 * constraint, followHeight adds the two up, and the page is told when the sum differs. The page
 * must then set the header on its table again.
 */
#include "app/ReadingActivity/Publish/PublishActivityViews.h"

#include "app/ReadingActivity/Publish/PublishActivityCells.h"
#include "app/Shared/Plans/MyReadingPlanListCell.h"
#include "app/ZQ50API/Plan/PlanRecords.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINib.h"
#include "platform/ui/UIScreen.h"

REGISTER_CLASS(SelectReadingPlanHeaderView)
REGISTER_CLASS(ActivityAwardedFooterView)

SelectReadingPlanHeaderView::SelectReadingPlanHeaderView() = default;
// Defined here, where MyReadingPlanListCell is a complete type, since the header only declares it.
SelectReadingPlanHeaderView::~SelectReadingPlanHeaderView() = default;

void SelectReadingPlanHeaderView::awakeFromNib() {
    ZQ50TableViewHeaderFooterView::awakeFromNib();
    followActivityText(*titleTextView, [this](const QString&) { tell(TitleEdited); });
    titleTextView->textViewContentSizeChangedBlock = [this](ZQEXTextView* title, double contentHeight) {
        // The title grows with its text up to 50 and its container is 14 higher. A content height
        // of 30 gives 30 and 44, one of 80 gives 50 and 64.
        const double height = std::min(contentHeight, 50.0);
        title->textViewHCons->setConstant(height);
        textContainerViewHCons->setConstant(height + 14);
        followHeight();
    };
}

void SelectReadingPlanHeaderView::setPlan(const Ref<PlanDetail>& plan) {
    constexpr double planHeight = 239;
    // Read while no plan cell is in place, because afterwards the constraint holds planHeight and
    // the original height would be lost.
    if (!readingPlanListCell) heightWithoutPlan = selectContainerViewHCons->constant();
    model = QVariant::fromValue(plan);
    selectButton->setHidden(bool(plan));
    if (!plan) {
        if (const auto cell = std::exchange(readingPlanListCell, nullptr)) cell->removeFromSuperview();
        selectContainerViewHCons->setConstant(heightWithoutPlan);
        return followHeight();
    }
    if (!readingPlanListCell) {
        readingPlanListCell = UINib::view<MyReadingPlanListCell>("MyReadingPlanListCell");
        readingPlanListCell->bottomSpaceCons->setConstant(0);
        readingPlanListCell->setUserInteractionEnabled(false); // a tap chooses another plan
        readingPlanListCell->setFrame({0, 0, UIScreen::mainScreen().bounds().width(), planHeight});
        selectContainerView->addSubview(readingPlanListCell);
    }
    readingPlanListCell->setModel(model);
    selectContainerViewHCons->setConstant(planHeight);
    followHeight();
}

void SelectReadingPlanHeaderView::followHeight() {
    const double needed = selectContainerViewHCons->constant() + textContainerViewHCons->constant();
    // Telling of an unchanged height would make the page set its table header for nothing.
    if (needed == height()) return;
    setHeight(needed);
    tell(HeightChanged);
}

void SelectReadingPlanHeaderView::tell(Event event) {
    notifyEvent(Tuple::of(Ref(this), int(event), Ref(this), titleTextView->text()));
}

void ActivityAwardedFooterView::setText(const QString& text, double width) {
    constexpr double roomBelow = 24;
    model = text;
    detailLabel->setText(text);
    setWidth(width);
    // The label's frame is right for the new text and width only after layout, and the height
    // below is taken from it.
    layoutIfNeeded();
    setHeight(detailLabel->frame().bottom() + roomBelow);
}

#include "moc_PublishActivityViews.cpp"
