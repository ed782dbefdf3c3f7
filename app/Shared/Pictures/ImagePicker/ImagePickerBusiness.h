#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"
#include "platform/ui/UIImage.h"

class ImagePickerBusiness : public ZQBusiness {
    Q_OBJECT
public:
    // Sends it as JPEG and answers its address, under which the image cache then has it.
    AsyncTask<QString> uploadImage(const UIImage& image, const QString& module);

private:
    AsyncTask<QString> send(const QByteArray& jpeg, const QString& module);
};
