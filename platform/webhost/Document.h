#pragma once

#include <QJsonArray>
#include <QSet>
#include <QWebEnginePage>

#include <functional>

// The engine's page without dialogs and without a console, and with our agent in each of its documents.
class Document : public QWebEnginePage {
public:
    Document(QWebEngineProfile* profile, QObject* parent);

    std::function<bool(const QUrl&, NavigationType)> mayNavigate; // asked for the main frame
    std::function<void(const QString& origin, const QString& what, const QVariantList& values)> reported;

    bool isHarmless(const QUrl& address) const; // where a page leads; may ask its server
    void addScript(const QString& source, quint32 world);
    void tellAgent(const QString& function, const QJsonArray& arguments = {});

protected:
    bool acceptNavigationRequest(const QUrl& address, NavigationType type, bool isMainFrame) override;
    void javaScriptConsoleMessage(JavaScriptConsoleMessageLevel, const QString& line, int,
                                  const QString&) override;
    void javaScriptAlert(const QUrl&, const QString&) override {}
    bool javaScriptConfirm(const QUrl&, const QString&) override { return false; }
    bool javaScriptPrompt(const QUrl&, const QString&, const QString&, QString*) override { return false; }
    QStringList chooseFiles(FileSelectionMode, const QStringList&, const QStringList&) override { return {}; }

private:
    static QString newPassword();

    QSet<QString> servers; // of all pages so far

    // They mark the console lines that are reports; frames inside the page don't know them. In a drawing or
    // another XML file scripts run before ours and could learn theirs, so only pages are heard.
    const QString agentsPassword = newPassword(), pagesPassword = newPassword();
    bool isPage = false;
};
