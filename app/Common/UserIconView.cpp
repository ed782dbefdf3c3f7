/*
 * Shows a user's picture, from an address or given directly, and the V above it. Once the picture
 * has been made round, each layout works out the radius again.
 */
#include "app/Common/UserIconView.h"

#include "app/Common/UserInfo.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(UserIconView)

UserIconView::UserIconView(const QRectF& frame) : ZQXibView(frame) { loadView(); }

void UserIconView::configIconWithUserInfo(const UserInfo& user) {
    const auto& person = user.personalInfo;
    setImageWithURL(person ? person->custImg : QString(), UIImage::imageNamed("ZQ_USER_DEFAULT"));
    // Without personal information the default picture is shown and no V.
    configVIconHidden(!person || !isChannelOwner(person->channelOwner));
    configImageViewToCircle();
}

void UserIconView::configImage(const UIImage& image) {
    // A download still running would otherwise replace this picture when it arrives.
    userImageView->cancelCurrentImageLoad();
    userImageView->setImage(image);
}

void UserIconView::setImageWithURL(const QString& address, const UIImage& placeholderImage) {
    userImageView->setImageWithURL(address, placeholderImage);
}

void UserIconView::configImageViewToCircle() {
    circular = true;
    // Half the width makes a circle of a square view: 40 wide gives 20.
    userImageView->setCornerRadius(width() / 2);
}

void UserIconView::setVImage(const UIImage& image) {
    if (image) vImageView->setImage(image);
}

void UserIconView::layoutSubviews() {
    ZQXibView::layoutSubviews();
    // Also serves a layout file that has only set the property, without calling the method.
    if (circular) configImageViewToCircle();
}

#include "moc_UserIconView.cpp"
