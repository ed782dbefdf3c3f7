/*
 * Styles a button as a small outlined label whose title and colour follow from an activity's
 * status. It takes no touches itself.
 */
#include "app/Shared/Activities/ActivityStatusButton.h"

#include "app/ZQ50API/Activity/Activitylist.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ActivityStatusButton)

ActivityStatusButton::ActivityStatusButton() {
    setCornerRadius(8.5);
    setBorderWidth(1);
    setFont(UIFont::systemFontOfSize(12));
    setUserInteractionEnabled(false); // a tap is one on the row
}

void ActivityStatusButton::setActivityStatus(qint64 newStatus) {
    using Style = std::pair<QString, QColor>;
    static const QMap<qint64, Style> styles{{Activitylist::NotStarted, {"未开始", {60, 173, 109}}},
                                            {Activitylist::Running, {"进行中", {255, 96, 96}}},
                                            {Activitylist::Ended, {"已结束", {100, 100, 100}}}};
    status = newStatus;
    // An unknown status gets no title and a transparent colour, so text and border both vanish.
    // Without this fallback a reused row would go on showing the status before it.
    const auto [title, color] = styles.value(status, {QString(), Qt::transparent});
    setTitle(title);
    setTitleColor(color);
    setBorderColor(color);
}

#include "moc_ActivityStatusButton.cpp"
