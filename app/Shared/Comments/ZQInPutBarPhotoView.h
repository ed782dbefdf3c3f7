#pragma once

#include "app/Services/Posting/PictureStore.h"
#include "platform/ui/UIImageView.h"

// The strip above the input bar that shows the pictures of the next comment, each with a button to drop it.
class ZQInPutBarPhotoView : public UIView {
    Q_OBJECT
public:
    ZQInPutBarPhotoView();

    void setPhotoArray(const PictureStore::Pictures& pictures); // hidden without any
    void setReferencePoint(const QPointF& point);               // on its lower edge, near its right end

    Q_SIGNAL void imageDelte(int index);

private:
    Ref<UIView> thumbnailOf(SaveImageModel& picture, int index);
    void place();

    const Ref<UIImageView> background = make<UIImageView>();
    QPointF referencePoint;
    PictureStore::Pictures shown;
};
