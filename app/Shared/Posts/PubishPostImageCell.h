#pragma once

#include "app/ZQFramework/Store/Records/SaveImageModel.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/UIImageView.h"

// A picked picture in the strip of a page that publishes, with the button that takes it out again.
class PubishPostImageCell : public UICollectionViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, imageView)
    FIELD(Ref<UIButton>, deleteButton)
public:
    static inline const QString identifier = "PubishPostImageCell"; // also of its nib

    std::function<void(PubishPostImageCell*)> deleteCellBlock;

    const Ref<SaveImageModel>& model() const { return picture; }
    void setModel(const Ref<SaveImageModel>& model);
    void showAdding(); // in place of a picture: it is the cell that adds more
    Q_SLOT void deleteCellAction();

private:
    Ref<SaveImageModel> picture;
};
