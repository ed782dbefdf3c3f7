/*
 * The constructor sets the look for both states once, so the background alone tells them apart
 * while the title stays white.
 */
#include "app/BookBar/Widgets/BarActionButton.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(BarActionButton)

BarActionButton::BarActionButton() {
    setBackgroundColor(QColor(255, 78, 78), Normal);
    setBackgroundColor(QColor(195, 195, 195), Disabled);
    setTitleColor(Qt::white, Normal);
    setTitleColor(Qt::white, Disabled);
    setFont(UIFont::systemFontOfSize(14));
    adjustsImageWhenDisabled = false;
}

#include "moc_BarActionButton.cpp"
