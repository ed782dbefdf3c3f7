#pragma once

#include "platform/ui/UIButton.h"

// A sheet for the bottom edge: a bar with a cancel and a confirm button above any content. See
// showBottomPopView().
class ZQBottomPopView : public UIView {
    Q_OBJECT
    FIELD(Ref<UIView>, toolContainerView)
    FIELD(Ref<UIButton>, cancelButton)
    FIELD(Ref<UIButton>, confirmButton)
    FIELD(Ref<UIView>, contentContainerView)
public:
    static Ref<ZQBottomPopView>
    popView(const QRectF& frame = {}); // without a size: in that of its layout file

    const Ref<UIView>& contentView() const { return content; }
    void setContentView(const Ref<UIView>& view); // as high as the content area; its width stays
    std::function<void(ZQBottomPopView*, UIView* contentView)> handleConfirmBlock;

    Q_SLOT void
    buttonAction(UIButton* sender); // closes the sheet, and confirms when that is the button's meaning

    void awakeFromNib() override;

private:
    Ref<UIView> content;
};
