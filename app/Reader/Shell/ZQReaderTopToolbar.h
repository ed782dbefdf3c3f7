#pragma once

#include "app/Services/OpenBooks/ZQReadBook.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIToolbar.h"

// The reader's bar below the status bar, with the buttons that a book gets; the others are null.
class ZQReaderTopToolbar : public UIToolbar {
public:
    struct ForCartoon {};

    ZQReaderTopToolbar(const ZQReadBook& book, double width, bool hasFullAuthority);
    ZQReaderTopToolbar(const ZQReadBook& book, double width, ForCartoon);

    Ref<UIButton> backBtn, buyBtn, followBtn, bookBarBtn, searchBtn, bookmarkBtn, shareBtn, moreOptionsBtn;
    Ref<UIButton> downloadBtn;

    void setHasBookmark(bool hasBookmark);
    void setIsFollowed(bool isFollowed);
    void setIsTimeFree(bool isFree); // what is free for the time being isn't offered for sale
    void bookIsOwned();              // a trial can still be exchanged for the whole book
    void removeBuyBtn();
    void removeFollowBtn(); // a serial that is owned whole needs no following

    void drawRect(QPainter&, const QRectF&) override {} // no line parts it from the status bar

private:
    explicit ZQReaderTopToolbar(double width);

    void makeCartoonButtons(const ZQReadBook& book);
    void makeButtons(const ZQReadBook& book, bool hasFullAuthority);
    QList<Ref<UIBarButtonItem>> makeItems() const;
    void addBackdrop();

    bool isTrial = false;
    bool isMonthly = false;
    bool isCartoon = false;
};
