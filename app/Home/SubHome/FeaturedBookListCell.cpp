/*
 * Puts a DigestList's card into the labels of its row and adjusts the space below it. A model of
 * another type leaves the labels untouched.
 */
#include "app/Home/SubHome/FeaturedBookListCell.h"

#include "app/ZQ50API/Feed/FeaturedBookList.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(FeaturedBookListCell)

void FeaturedBookListCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto list = refIn<DigestList>(model);
    if (!list) return;
    const Digest& card = *list->digest;
    // A template layout cell needs no picture, so none is requested for it.
    if (!isTemplateLayoutCell)
        bookCover->setImageWithURL(card.pic1Path, UIImage::imageNamed("bookcover-168x240"));
    title->setText(card.cardTitle);
    content->setText(card.cardRemark);
    // The names A and B become 《A》《B》; without the check, an empty list would show a bare 《》.
    bookNames->setText(card.bookNames.isEmpty() ? QString() : "《" + card.bookNames.join("》《") + "》");
    // SubHomeBusiness marks the last list of a column with "YES", which gives that row the smaller
    // inset.
    bottomConstraint->setConstant(list->lastCellStr == "YES" ? -6 : -10);
}

#include "moc_FeaturedBookListCell.cpp"
