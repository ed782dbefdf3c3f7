#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIImageView.h"

// sb://Examples/ExampleCoverController: a cover that the user changes with the image picker.
class ExampleCoverController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<UIImageView>, cover)
public:
    QString coverURL;

    Q_SLOT void changeCover();
};
