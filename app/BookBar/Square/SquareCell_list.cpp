/*
 * Fills one list row from either of two kinds of bar record. Picture, name and description are
 * read by key and so work for both; the activity mark and the count need a BarContentModel.
 */
#include "app/BookBar/Square/SquareCell_list.h"

#include "app/ZQ50API/Bar/BarRecords.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(SquareCell_list)

void SquareCell_list::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    if (model.isNull()) return;
    const auto text = [&](const char* key) { return valueAtPath(model, key).toString(); };
    headImageView->setImageWithURL(text("barImgUrl"), UIImage::imageNamed("logo-bar"));
    titleLabel->setText(text("barName"));
    // Line breaks and runs of spaces become single spaces.
    contentLabel->setText(text("barDesc").simplified());

    const auto bar = refIn<BarContentModel>(model); // null for one of the user's own
    setCollapsed(activityLabel.get(), !bar || !bar->isActivity);
    // A reused cell may still show the count of another bar, so it is cleared when there is none.
    numberLabel->setAttributedText(bar ? countOf(*bar) : NSAttributedString());
    bottomLine->setHidden(bool(bar));
}

NSAttributedString SquareCell_list::countOf(const BarContentModel& bar) const {
    // Members are tested first: with type 3 and a cellType of 2 the row shows members, not posts.
    if (type == Members || bar.cellType == Members) return editString(bar.memberNum + "人", "人");
    if (type == Posts || bar.cellType == Posts) return editString(bar.articleNum + "贴", "贴");
    return {};
}

NSAttributedString SquareCell_list::editString(const QString& text, const QString& blackPart) {
    NSAttributedString edited(text);
    // Colours the first match only. In "128人" that is one character at place 3; without a match
    // the text stays plain.
    if (const qsizetype place = text.indexOf(blackPart); place >= 0)
        edited.addAttribute(NSForegroundColorAttributeName, QColor(Qt::black), {place, blackPart.size()});
    return edited;
}

#include "moc_SquareCell_list.cpp"
