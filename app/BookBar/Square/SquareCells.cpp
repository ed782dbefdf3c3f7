/*
 * Fills the cells and the section header of the square and opens bar pages or longer lists from
 * them. Each setModel has to overwrite what an earlier row left, because cells are reused. Tap
 * handlers are attached once in awakeFromNib and look up the current record by its position when
 * they fire, so bars and tags have to match what is on screen.
 */
#include "app/BookBar/Square/SquareCells.h"

#include "app/Links/BarPages.h"
#include "platform/core/Classes.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/components/Collapsible.h"

#include <QRandomGenerator>

REGISTER_CLASS(SquareCell_bigPic)
REGISTER_CLASS(SquareCell_bigSmallPic)
REGISTER_CLASS(SquareCell_smallPic)
REGISTER_CLASS(TagViewCell)
REGISTER_CLASS(SquareSectionHeader)

namespace {
TagStyle anySquareTagStyle() {
    static const QList<QColor> colors{{255, 108, 108}, {147, 213, 239}, {190, 16, 176},  {216, 159, 228},
                                      {255, 149, 198}, {255, 203, 129}, {108, 170, 253}, {146, 214, 237}};
    // The colour is drawn anew on each call, so a tag can change colour when its cell is filled
    // again. bounded gives 0 to 7 for the eight colours, so the index stays in range.
    return {.font = UIFont::systemFontOfSize(14),
            .textColor = Qt::white,
            .backgroundColor = colors[QRandomGenerator::global()->bounded(colors.size())],
            .cornerRadius = 12,
            .padding = makeInsets(6, 15, 6, 15)};
}
}

void openBarFromSquare(const BarContentModel& bar) {
    // A bar without an id has no page to open, so the tap does nothing.
    if (!bar.barId.isNull()) openBarPage({.barId = bar.barId, .name = bar.barName, .from = BarEntry::Square});
}

void SquareCell_bigPic::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto bar = refIn<BarContentModel>(model);
    // A model of another kind leaves the views as they were.
    if (!bar) return;
    barImageView->setImageWithURL(bar->barImgUrl, UIImage::imageNamed("logo-pd-750x500"));
    barNameLabel->setText(bar->barName);
    recommendLabel->setText(bar->barDesc.simplified());
}

void SquareCell_bigSmallPic::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto bar = refIn<BarContentModel>(model);
    if (!bar) return;
    barImageView->setImageWithURL(bar->barImgUrl, UIImage::imageNamed("logo-bar"));
    barNameLabel->setText(bar->barName);
    setCollapsed(activityLabel.get(), !bar->isActivity);
}

void SquareCell_smallPic::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    for (int position = 0; position < barImageViews.size(); ++position) {
        // Image views ignore touches by default, so the recognizer would not fire without this.
        barImageViews[position]->setUserInteractionEnabled(true);
        // Captures the position, not a bar, since the bar there changes with each model.
        barImageViews[position]->addGestureRecognizer(make<UITapGestureRecognizer>(
            this, [this, position](UIGestureRecognizer&) { pushToSquareVC(position); }));
    }
}

void SquareCell_smallPic::setModel(const QVariant& model) {
    const auto given = model.value<QList<Ref<BarContentModel>>>();
    // Tested before the base class is called, so an empty list leaves the cell entirely unchanged.
    if (given.isEmpty()) return;
    ZQ50TableViewCell::setModel(model);
    bars = given;
    for (int position = 0; position < barImageViews.size(); ++position) {
        // value gives null past the end. With three image views and two bars, position 2 is hidden
        // and its texts are cleared; bars beyond the last view are not shown.
        const Ref<BarContentModel> bar = bars.value(position);
        barImageViews[position]->setHidden(!bar);
        barImageViews[position]->accessibilityLabel = bar ? bar->barName + "吧" : QString();
        barNameLabels[position]->setText(bar ? bar->barName : QString());
        if (bar) barImageViews[position]->setImageWithURL(bar->barImgUrl, UIImage::imageNamed("logo-bar"));
    }
}

void SquareCell_smallPic::pushToSquareVC(int position) {
    if (const auto bar = bars.value(position)) openBarFromSquare(*bar);
}

void TagViewCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    // The index is used on tags directly, so the view must hold the same tags in the same order.
    connect(tagView.get(), &TagCloudView::tagTapped, this,
            [this](int index) { openMoreBarsPage(tags[index]->barModuleTagId, tags[index]->tagName); });
}

void TagViewCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    tags = model.value<QList<Ref<TagContentModel>>>();
    // Nameless tags are removed from the list itself, not just skipped while adding. With the
    // second of three nameless, the third is shown at index 1, and tags[1] is that same one.
    tags.removeIf([](const Ref<TagContentModel>& tag) { return tag->tagName.isEmpty(); });
    // Without this, a reused cell would keep the old tags in front and shift the indexes.
    tagView->removeAllTags();
    for (const Ref<TagContentModel>& tag : std::as_const(tags))
        tagView->addTag(tag->tagName, anySquareTagStyle());
}

void SquareSectionHeader::show(const Ref<ModuleModel>& shown, bool hasMore) {
    // Kept for moreBookBarAction, which uses it unchecked, so show has to run before the button
    // can be tapped.
    module = shown;
    titleLabel->setText(module->moduleName);
    moreButton->setHidden(!hasMore);
}

void SquareSectionHeader::moreBookBarAction() {
    // The template number goes along here, while a tap on a tag passes none.
    openMoreBarsPage(module->barModuleId, module->moduleName, module->templateNo);
}

#include "moc_SquareCells.cpp"
