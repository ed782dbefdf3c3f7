/*
 * Fills the label of each header view from its model. The observers are attached in awakeFromNib,
 * since the label comes from the layout file and is not there yet in the constructor.
 */
#include "app/ZQ50UI/Widgets/SectionViews.h"

#include "platform/core/Classes.h"
#include "platform/core/DateFormat.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(SectionLeftView)
REGISTER_CLASS(SectionTimeView)
REGISTER_CLASS(SectionForBarMemberListView)

namespace {
QString dayText(const QVariant& milliseconds) {
    const QDateTime time = QDateTime::fromMSecsSinceEpoch(milliseconds.toLongLong());
    // The day is compared in local time when the model is set, so after midnight the text stays
    // until a model is set anew.
    return time.date() == QDate::currentDate() ? "Today" : DateFormat::text(time, " MM-dd ");
}
}

void SectionLeftView::awakeFromNib() {
    ZQView::awakeFromNib();
    observe(this, "model", this, [this](const QVariant& text) { textLabel->setText(text.toString()); });
}

void SectionTimeView::awakeFromNib() {
    ZQView::awakeFromNib();
    observe(this, "model", this, [this](const QVariant& time) { textLabel->setText(dayText(time)); });
}

void SectionForBarMemberListView::awakeFromNib() {
    ZQView::awakeFromNib();
    observe(this, "model", this, [this](const QVariant& text) { sectionTitle->setText(text.toString()); });
}

#include "moc_SectionViews.cpp"
