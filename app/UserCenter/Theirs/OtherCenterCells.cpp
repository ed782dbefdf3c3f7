/*
 * Fills two kinds of rows on another user's page: the heading of a group, chosen by the group's
 * number, and a reading plan with its progress. Each setModel lets the base class take the model
 * first and then sets the views from it. The plan's row derives its colour and its separator from
 * the plan's place in the list.
 */
#include "app/UserCenter/Theirs/OtherCenterCells.h"

#include "app/ZQ50API/Plan/PlanAnswers.h"
#include "app/ZQFramework/Category/NSAttributedString/MultiPart.h"
#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"
#include "app/ZQFramework/Store/Records/PercentRead.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(OtherUserCenterHeaderCell)
REGISTER_CLASS(OtherCenterPlanCell)

void OtherUserCenterHeaderCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    // Only these two groups lead on to a page with more.
    arrow->setHidden(model.toInt() != Channel && model.toInt() != Reading);
    switch (model.toInt()) {
    case Channel:
        return show("Community_owner", "Ta的频道", {235, 155, 15}, 6);
    case Reading:
        return show("OtherCenter_read", "Ta正在读", {35, 144, 236}, 6);
    case Publications:
        return show("OtherCenter_post", "Ta的发布", {235, 155, 15}, 12);
    case Plans:
        return show("OtherCenter_plan", "Ta的读书计划", {252, 99, 74}, 12);
    }
}

// The top is the constant of the icon's upper constraint: 6 for the channel and the reading, 12
// for the publications and the plans.
void OtherUserCenterHeaderCell::show(const QString& image, const QString& text, const QColor& color,
                                     double top) {
    typeImage->setImage(UIImage::imageNamed(image));
    typeLabel->setText(text);
    typeLabel->setTextColor(color);
    typeImageTopConstraint->setConstant(top);
}

void OtherCenterPlanCell::setModel(const QVariant& model) {
    constexpr QRgb colors[] = {0xFF8B89, 0xF7B77A, 0x80D77B, 0x89B9F3};
    ZQ50TableViewCell::setModel(model);
    const auto plan = refIn<PlanDetail>(model);
    // A model of another type leaves the views as they are.
    if (!plan) return;
    QString books;
    // Untitled books are left out: the titles A, empty and B give 《A》《B》.
    for (const auto& training : plan->trainings)
        if (!training->title.isEmpty()) books += "《" + training->title + "》";
    titleLabel->setText(plan->name);
    descLabel->setText(books);
    // The four colours repeat down the list: the plan with index 5 gets 5 % 4 = 1, the second
    // colour.
    showProgress(plan->finishReadRate, QColor(colors[plan->planIndex % std::size(colors)]));
    // The index counts from 0, so of three plans the one with index 2 is the last and has no line
    // below it.
    bottomSepView->setHidden(plan->allPlanCount == plan->planIndex + 1);
}

void OtherCenterPlanCell::showProgress(double rate, QColor color) {
    perDescLabel->setTextColor(color);
    perDescLabel->setAttributedText(attributeStringWithParts(
        {{QString::number(percentRead(rate)), {}},
         {"%", NSTextAttributes::builder().font(UIFont::systemFontOfSize(12)).attributes}}));
    // The colour came by value, so this touches only the local copy. The figure above has the full
    // colour already; the border and the word take it at 80 percent.
    color.setAlphaF(0.8F);
    perImageView->setBorderColor(color);
    perWordLabel->setTextColor(color);
}

#include "moc_OtherCenterCells.cpp"
