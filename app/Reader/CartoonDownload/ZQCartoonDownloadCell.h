#pragma once

#include "app/Reader/CartoonDownload/ZQCartoonChapter.h"
#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// A frame that fills from the left.
class ZQCartoonDownloadProgressLayer : public CALayer {
public:
    float progress() const { return part; }
    void setProgress(float progress);

    void drawInContext(QPainter& painter, const QRectF& dirtyRect) override;

private:
    float part = 0;
};

// The tile of a chapter, which follows its state by itself.
class ZQCartoonDownloadCell : public UICollectionViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, freeImageView)
    FIELD(Ref<UIImageView>, downloadImageView)
    FIELD(Ref<UIView>, progressView)
    FIELD(Ref<UIImageView>, puaseImageView)
    FIELD(Ref<UILabel>, chapterLabel)
public:
    const Ref<ZQCartoonDownloadProgressLayer> progressLayer = make<ZQCartoonDownloadProgressLayer>();

    // Among the user's downloads it shows progress and marks for deletion; in the picker, what is free.
    void setOutline(const Ref<ZQOutline>& chapter, bool myDownload);

    void awakeFromNib() override;
    void layoutSubviews() override;

private:
    void setCellStatus();

    Ref<ZQOutline> outline;
    bool isMyDownload = false;
    QMetaObject::Connection observation;
};

class ZQCartoonHeaderReusableView : public UICollectionReusableView {
    Q_OBJECT
    FIELD(Ref<UILabel>, textLabel)
};
