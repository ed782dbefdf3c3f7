/*
 * Describes the possible sources of a picture and the view that lists them. The view only reports
 * the choice; closing the sheet and acting on the source are left to whoever set selectSource.
 */
#pragma once

#include "platform/ui/UIImage.h"
#include "platform/ui/UITableView.h"

// Where a picture may come from.
struct ImagePickerSource {
    enum Type { Album, Camera, DefaultImages };

    QString name;
    UIImage icon;
    Type type = Album;
};

// The sheet of the image picker: one row for each source.
class ImagePickerSourceView : public UIView, public UITableViewDataSource, public UITableViewDelegate {
    Q_OBJECT
    FIELD(Ref<UITableView>, tableView)
    FIELD(Ref<NSLayoutConstraint>, widthConstraint)
    FIELD(Ref<NSLayoutConstraint>, heightConstraint)
public:
    static QList<ImagePickerSource> defaultSources();
    static Ref<ImagePickerSourceView>
    sourceViewWithSources(const QList<ImagePickerSource>& sources = defaultSources());

    // May be empty. It must not hold a Ref to an owner of this view, or neither is freed.
    std::function<void(const ImagePickerSource&)> selectSource;

    int numberOfRowsInSection(UITableView*, int) override { return sources.size(); }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;

private:
    // Row numbers are indexes into this list.
    QList<ImagePickerSource> sources;
};
