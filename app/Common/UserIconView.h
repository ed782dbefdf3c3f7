#pragma once

#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIImageView.h"

class UserInfo;

// A user's avatar, of any size, with the V of a channel's owner in its corner. The V is hidden at first.
class UserIconView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, userImageView)
    FIELD(Ref<UIImageView>, vImageView)
    Q_PROPERTY(UIImage vImage READ vImage WRITE setVImage)
    Q_PROPERTY(bool circular MEMBER circular) // configImageViewToCircle, for layout files
public:
    UserIconView() : UserIconView(QRectF()) {}
    explicit UserIconView(const QRectF& frame);

    void configIconWithUserInfo(const UserInfo& user); // round, with the V where it is due

    void configImage(const UIImage& image);
    void setImageWithURL(const QString& address, const UIImage& placeholderImage);
    void configVIconHidden(bool hidden) { vImageView->setHidden(hidden); }
    void configImageViewToCircle(); // stays round when the size changes
    void configImageViewBorder(int width) { userImageView->setBorderWidth(width); }

    const UIImage& vImage() const { return vImageView->image(); }
    void setVImage(const UIImage& image); // no image keeps the one before

    void layoutSubviews() override;

private:
    bool circular = false;
};
