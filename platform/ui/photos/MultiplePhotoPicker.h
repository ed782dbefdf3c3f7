#pragma once

#include "platform/core/Context.h"
#include "platform/ui/photos/AlbumPage.h"

// Lets the user pick several photos of the album. It closes by itself, and then hands them over in the order
// of their choosing, upright and in the screen's size. When the user cancels, nothing is told.
//     presentViewController(make<MultiplePhotoPicker>(10 - held, this, [this](const auto& images) { … }),
//     true);
class MultiplePhotoPicker : public AlbumPage {
    Q_OBJECT
public:
    using Finished = std::function<void(const QList<UIImage>& images)>; // without those that can't be read

    MultiplePhotoPicker(int maximumCount, const Context& owner, Finished finished);

    void viewDidLoad() override;

private:
    void photoTapped(const QString& path) override;
    int markOf(const QString& path) const override { return chosen.indexOf(path) + 1; }
    void confirm() override;
    void showChoice();

    int maximumCount;
    Context owner;
    Finished finished;
    QStringList chosen;
};
