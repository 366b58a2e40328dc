#pragma once
// The toolkit's application object, through which every event of a person passes first.

#include <QApplication>

class EventApplication : public QApplication
{
public:
    EventApplication(int& count, char** arguments);
    bool notify(QObject* receiver, QEvent* event) override;
};
