#pragma once

#include <QColor>
#include <QString>

// The look of every ZDAlertView. An alert reads it when it is built.
struct ZDAlertViewConfig {
    static ZDAlertViewConfig& globalConfig() {
        static ZDAlertViewConfig config;
        return config;
    }

    double width = 275;
    double inputTextFieldHeight = 30;
    double buttonHeight = 33;
    double innerMargin = 15;
    double cornerRadius = 5;

    double titleFontSize = 16;
    double detailFontSize = 12;
    double buttonFontSize = 16;

    QColor backgroundColor{Qt::white};
    QColor titleColor{51, 51, 51};
    QColor detailColor{153, 153, 153};
    QColor splitColor{0xCC, 0xCC, 0xCC};   // the borders
    QColor lineViewColor{Qt::transparent}; // between the detail and the buttons
    QColor itemNormalColor{51, 51, 51};
    QColor itemHighlightColor{255, 96, 96};
    QColor itemPressedColor{0xEF, 0xED, 0xE7};

    QString defaultTextOK = "好";
    QString defaultTextCancel = "取消";
    QString defaultTextConfirm = "确定";
};
