#pragma once

#include "app/Shared/Posts/PostAuthorView.h"
#include "app/Shared/Posts/PostCountersView.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

// What the rows of all kinds of posts share: the author, the title and the text, and the counters. Its model
// is a BarPostListModel; anything else is ignored.
class PostRowCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIView>, headGraryView) // a band that parts it from the row above
    FIELD(Ref<PostAuthorView>, authorView)
    FIELD(Ref<UILabel>, commentTitle) // the row of an activity has neither this nor the band nor the text
    FIELD(Ref<UILabel>, commentContent)
    FIELD(Ref<PostCountersView>, countersView)
public:
    // A picture's comes with {"imageUrls", "selectedIndex"}, the index and the picture's frame in the cell.
    enum Event { OptionPicture, Author, Picture };

    void awakeFromNib() override;
    void setModel(const QVariant& model) override;

    const Ref<BarPostListModel>& post() const { return shownPost; }
    virtual UIImageView* pictureView(int) const { return nullptr; }

    // When set, it hears of a tap on a picture in place of the page.
    std::function<void(PostRowCell*, int index, const QRectF& frame)> tapImageBlock;

protected:
    virtual QString titleOfPost() const { return post()->title; }
    virtual void showBody() {} // what stands between the text and the counters
    void tapImage(Event event, int index, const UIView& view);

private:
    void showTexts();

    Ref<BarPostListModel> shownPost;
};
