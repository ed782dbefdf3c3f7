#pragma once

#include <QColor>
#include <QStringList>

class UIWebView;

// Reads and changes the document that a web view shows: WebDocument(*webView).getImgs().
class WebDocument {
public:
    explicit WebDocument(UIWebView& view) : view(view) {}

    int nodeCountOfTag(const QString& tag) const;
    QString getCurrentURL() const;
    QString getTitle() const;
    QStringList getImgs() const;     // their addresses
    QStringList getOnClicks() const; // of the links

    void addClickEventOnImg(); // a tap on a picture then asks to load "img" and its address
    void setImgWidth(int width);
    void setImgHeight(int height);
    void setFontColor(const QColor& color, const QString& tag);
    void setFontSize(int size, const QString& tag);

private:
    QStringList textOfEach(const QString& tag, const QString& expression) const;
    void changeEach(const QString& tag, const QString& statement);

    UIWebView& view;
};
