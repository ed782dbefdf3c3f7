/*
 * Turns a tap on a direction button into button states, then a signal, then the closing of the
 * panel.
 */
#include "app/Reader/Cartoon/ZQCartoonSettingViewController.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQCartoonSettingViewController)

// The chosen button is the disabled one.
void ZQCartoonSettingViewController::setScrollHorizonal(bool isHorizontal, bool allowsHorizontal) {
    // The buttons below belong to the view, so it has to be there first.
    loadViewIfNeeded();
    mayScrollHorizontally = allowsHorizontal;
    verticalScrollBtn->setEnabled(isHorizontal);
    horizonScrollBtn->setEnabled(!isHorizontal && allowsHorizontal);
    // If sideways scrolling is not allowed, both buttons are disabled, and the grey image tells
    // "not available" from "chosen".
    horizonScrollBtn->setDisabledImage(
        UIImage::imageNamed(allowsHorizontal ? "hor_scroll_on" : "hor_scroll_gray"));
}

void ZQCartoonSettingViewController::choose(bool isHorizontal) {
    setScrollHorizonal(isHorizontal, mayScrollHorizontally);
    emit directionChosen(isHorizontal);
    dismiss();
}

#include "moc_ZQCartoonSettingViewController.cpp"
