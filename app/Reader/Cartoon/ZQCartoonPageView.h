/*
 * Declares a grid cell that ties a picture to its page and to the render under way for it, which
 * ends when another page is shown, or on reuse or destruction.
 */
#pragma once

#include "app/Reader/Grid/ZQGridViewDelegate.h"
#include "app/Reader/Pages/ZQRenderOperation.h"
#include "app/Services/OpenBooks/Kernel/ZQCartoonKernel.h"
#include "platform/ui/UIImageView.h"

// One picture of a comic, and the ribbon of its bookmark.
class ZQCartoonPageView : public ZQGridViewCell {
    Q_OBJECT
public:
    static inline const QString identifier = "CartoonPageView";

    ZQCartoonPageView();
    ~ZQCartoonPageView() override { stopRendering(); }

    const Ref<UIImageView> imageView;

    const ZQImageInfo& imageInfo() const { return page; }
    bool shows(qint64 outlineIndex, qint64 pageIndex) const;
    void showPage(const ZQImageInfo& info, const Ref<ZQCartoonKernel>& kernel); // decodes on the render queue
    void stopRendering();

    bool hasBookMark() const { return ribbon->y() >= 0; }
    void setHasBookMark(bool hasBookMark, bool animated);

    void prepareForReuse() override;
    void layoutSubviews() override;

private:
    const Ref<UIImageView> ribbon;
    ZQImageInfo page;
    // Null when no picture is awaited: before showPage, after delivery, or once stopped.
    Ref<ZQRenderOperation> render;
};
