/*
 * Fills the labels once, while the view is built, so cloudBook must be set before that. Empty
 * author and description fields get a placeholder text.
 */
#include "app/Shelf/CloudPages/ZQCloudBookDetailViewController.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQCloudBookDetailViewController)

void ZQCloudBookDetailViewController::buildUI() {
    ZQViewController::buildUI();
    if (!cloudBook) return;
    bookNameLabel->setText(cloudBook->title);
    authorLabel->setText("作者：" + (cloudBook->authorPenname.isEmpty() ? "佚名" : cloudBook->authorPenname));
    descriptLabel->setText(cloudBook->descs.isEmpty() ? "暂无简介" : cloudBook->descs);
}

#include "moc_ZQCloudBookDetailViewController.cpp"
