/*
 * Builds a custom button from named images, leaving out each further state whose name is empty.
 * The normal image has to be set first, because the size is read back from the button. With the
 * automatic darkening on a touch switched off, a press shows only through a highlighted image.
 */
#include "app/ZQFramework/Category/UIButtonZQ.h"

Ref<UIButton> buttonWithImageNames(const QString& normal, const QString& highlighted,
                                   const QString& selected) {
    const auto button = UIButton::buttonWithType(UIButton::Custom);
    button->setImage(UIImage::imageNamed(normal));
    if (!highlighted.isEmpty()) button->setHiglightedImage(UIImage::imageNamed(highlighted));
    if (!selected.isEmpty()) button->setSelectedImage(UIImage::imageNamed(selected));
    button->setSize(button->image().size());
    button->imageView()->setContentMode(UIView::ScaleAspectFit);
    button->adjustsImageWhenHighlighted = false;
    return button;
}
