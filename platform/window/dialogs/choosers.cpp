/*
 * Asks for a file or a colour with Qt's own dialogs, run in the program's modal loop. ChooseFile
 * sets the dialog up, and RunFileDialog shows it until a path can be used or the person cancels,
 * which gives an empty optional. Extensions and the question whether to replace a file are settled
 * here, after Qt has returned its choice. Paths are turned into native form for Qt and back again
 * afterwards.
 */
#include "platform/window/dialogs/choosers.h"

#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/qt/host.h"
#include "platform/qt/painter.h"
#include "platform/qt/text.h"
#include "platform/window/application.h"
#include "platform/window/dialogs/dialog.h"

#include <QAbstractItemDelegate>
#include <QAbstractItemView>
#include <QAction>
#include <QColorDialog>
#include <QFileDialog>
#include <QFileInfo>
#include <QLineEdit>
#include <QShortcut>
#include <QStandardPaths>
#include <QStorageInfo>
#include <QUrl>

namespace {

// One of the toolkit's own dialogs.
template <class Dialog>
class Chooser : public Dialog
{
public:
    using Dialog::Dialog;

    bool Choose() // true: something was
    {
        TModalLoop loop;
        // Set before the dialog shows, since done() ends the loop through it, and cleared
        // afterwards, since the loop lives only as long as this call.
        Loop = &loop;
        host::TakeInput(*this);
        this->show();
        const bool chosen = loop.Run() == QDialog::Accepted;
        Loop = nullptr;
        return chosen;
    }

    void done(int result) override
    {
        if (Loop)
            Loop->End(result);
        Dialog::done(result);
    }

private:
    TModalLoop* Loop = nullptr;
};

QString NativeOf(std::string_view path)
{
    return QString::fromStdString(host::NativePath(path));
}

// "Question sets (*.WQM)|*.WQM|All files (*.*)|*.*|" becomes "Question sets (*.WQM)" and "All files (*)".
QStringList FiltersOf(std::string_view filter)
{
    // Names and masks take turns, and the empty part after the last "|" is dropped. Qt parts masks
    // by spaces, so "Sets (*.A;*.B)|*.A;*.B|" becomes "Sets (*.A *.B)". RunFileDialog knows the
    // filter for all files by its ending "(*)".
    QStringList parts = ToQt(filter).split('|', Qt::SkipEmptyParts), filters;
    for (int i = 0; i + 1 < parts.size(); i += 2) {
        QString masks = parts[i + 1].replace(';', ' ').replace("*.*", "*");
        filters << parts[i].section('(', 0, 0).trimmed() + " (" + masks + ")";
    }
    return filters;
}

// At the side stand the system's drives, the person's own folders and the memory sticks.
void ShowPlaces(QFileDialog& dialog)
{
    QStringList places;
    for (char letter : host::Drives())
        places << NativeOf(std::string(1, letter) + ":\\");
    for (auto own : {QStandardPaths::HomeLocation, QStandardPaths::DesktopLocation, QStandardPaths::DocumentsLocation})
        places << QStandardPaths::writableLocation(own);
    for (const QStorageInfo& volume : QStorageInfo::mountedVolumes())
        if (volume.rootPath().startsWith("/media/") || volume.rootPath().startsWith("/run/media/"))
            places << volume.rootPath();
    // A drive and an own folder may be the same place; the first one stays.
    places.removeDuplicates();

    QList<QUrl> urls;
    for (const QString& place : places)
        if (QFileInfo::exists(place))
            urls << QUrl::fromLocalFile(place);
    // The sidebar, and the inner widgets that LeaveFilesAlone and IsMisread look for, exist only
    // in Qt's own dialog. So this runs before LeaveFilesAlone.
    dialog.setOption(QFileDialog::DontUseNativeDialog);
    dialog.setSidebarUrls(urls);
}

// Here a file is chosen. To delete a whole meeting is not a matter of one key and a Yes.
void LeaveFilesAlone(QFileDialog& dialog)
{
    for (const char* deed : {"qt_delete_action", "qt_rename_action"})
        if (auto* action = dialog.findChild<QAction*>(deed))
            action->setVisible(false);
    // The Delete key has a shortcut of its own, which works even while the action is hidden.
    for (auto* shortcut : dialog.findChildren<QShortcut*>())
        if (shortcut->key() == QKeySequence(Qt::Key_Delete))
            shortcut->setEnabled(false);
    for (auto* list : dialog.findChildren<QAbstractItemView*>()) {
        list->setDragDropMode(QAbstractItemView::NoDragDrop); // it would move folders
        // Only a new folder gets a name. Tab would lead on to that of the next one.
        list->setEditTriggers(QAbstractItemView::NoEditTriggers);
        QObject::connect(list->itemDelegate(), &QAbstractItemDelegate::closeEditor, list, [list] { list->setFocus(); });
    }
}

// The toolkit's own question would leave the keys to the desktop when it closes.
bool MayReplace(TWindow* parent, const std::string& path, const std::string& title)
{
    const host::PathParts file = host::SplitPath(path);
    return MessageBox(parent, file.Name + file.Ext + " is there already.\n\nDo you want to replace it?", title,
                      BoxButtons::YesNo, BoxIcon::Question, control::No) == control::Yes;
}

bool Offers(const TFileChoice& choice, const std::string& extension)
{
    // The mask must end at "|" or ";", so ".WQ" is not found in "*.WQM". The "|" added at the end
    // closes the last mask if the filter does not.
    const std::string kinds = host::Upper(choice.Filter) + '|', mask = '*' + host::Upper(extension);
    return kinds.find(mask + '|') != std::string::npos || kinds.find(mask + ';') != std::string::npos;
}

// "Results 3.4.27" is no file of the kind ".27". Only among all files does a dot begin an extension of one's own.
std::string WithExtension(const TFileChoice& choice, bool amongAll, const std::string& path)
{
    const std::string extension = host::SplitPath(path).Ext, own = host::SplitPath(choice.Name).Ext;
    // With the filter "*.WQM" and the default "WQM", "Results 3.4.27" becomes "Results
    // 3.4.27.WQM", while "Results.wqm" stays. The extension of the name first proposed is accepted
    // too, and a lone dot is none. Among all files "Results 3.4.27" stays as typed.
    const bool hasOne =
        extension.size() > 1 && (amongAll || Offers(choice, extension) || host::SameNoCase(extension, own));
    return path.empty() || choice.DefaultExt.empty() || hasOne ? path : path + '.' + choice.DefaultExt;
}

// The toolkit takes only what stands in quotes for the name, and what stands before a slash for a folder.
bool IsMisread(const QFileDialog& dialog, const std::string& path)
{
    // Looks at what was typed, since the path no longer shows it. "3/4 final" would mean a file "4
    // final" in a folder "3"; if that folder is there, the slash is taken as meant.
    const QString typed = dialog.findChild<QLineEdit*>("fileNameEdit")->text();
    return typed.contains('"') || (typed.contains('/') && !host::FolderExists(host::FolderOf(path)));
}

std::optional<std::string> RunFileDialog(TWindow* parent, Chooser<QFileDialog>& dialog, const TFileChoice& choice)
{
    const bool saves = dialog.acceptMode() == QFileDialog::AcceptSave;
    ShowPlaces(dialog);
    LeaveFilesAlone(dialog);
    // After a message, or a No to replacing, the same dialog opens again. The extension is added
    // before the checks, so they judge the path that will be returned. Only a clear NotThere skips
    // the question; when the presence is uncertain, it is asked.
    while (dialog.Choose()) {
        const std::string chosen = host::FromNativePath(dialog.selectedFiles().value(0).toStdString());
        const bool amongAll = dialog.selectedNameFilter().endsWith("(*)");
        const std::string path = saves ? WithExtension(choice, amongAll, chosen) : chosen;
        if (path.empty() || (saves && IsMisread(dialog, path)))
            MessageBox(parent,
                       "This name holds characters that the program cannot write. Please rename the file or folder, or "
                       "choose another.",
                       choice.Title, BoxButtons::Ok, BoxIcon::Information);
        else if (!saves || !choice.AskToReplace || host::AskForFile(path) == Presence::NotThere ||
                 MayReplace(parent, path, choice.Title))
            return path;
    }
    return {};
}

std::optional<std::string> ChooseFile(TWindow* parent, const TFileChoice& choice, QFileDialog::AcceptMode mode)
{
    Chooser<QFileDialog> dialog(host::ClientOrNull(parent), ToQt(choice.Title));
    dialog.setAcceptMode(mode);
    // Only opening with MustExist insists on a file that is there; otherwise a new name may be
    // typed.
    dialog.setFileMode(mode == QFileDialog::AcceptOpen && choice.MustExist ? QFileDialog::ExistingFile
                                                                           : QFileDialog::AnyFile);
    // Qt would ask about the name before WithExtension has completed it; MayReplace asks about the
    // final path.
    dialog.setOption(QFileDialog::DontConfirmOverwrite);
    dialog.setNameFilters(FiltersOf(choice.Filter));
    dialog.setDefaultSuffix(ToQt(choice.DefaultExt));
    dialog.setDirectory(NativeOf(choice.Folder.empty() ? host::CurrentFolder() : choice.Folder));
    if (!choice.Name.empty())
        dialog.selectFile(ToQt(choice.Name));
    return RunFileDialog(parent, dialog, choice);
}

} // namespace

std::optional<std::string> ChooseFileToOpen(TWindow* parent, const TFileChoice& choice)
{
    return ChooseFile(parent, choice, QFileDialog::AcceptOpen);
}

std::optional<std::string> ChooseFileToSave(TWindow* parent, const TFileChoice& choice)
{
    return ChooseFile(parent, choice, QFileDialog::AcceptSave);
}

std::optional<TColor> ChooseColor(TWindow* parent, TColor start, std::span<TColor> own)
{
    Chooser<QColorDialog> dialog(ToQt(start), host::ClientOrNull(parent));
    dialog.setOption(QColorDialog::DontUseNativeDialog); // others know nothing of the palette
    // Qt keeps its custom colours for all colour dialogs together, in a fixed number of places. If
    // the caller has 20 colours and Qt 16 places, the first 16 travel there and back, and the last
    // 4 stay untouched.
    int count = std::min(int(own.size()), QColorDialog::customCount());
    for (int i = 0; i < count; i++)
        QColorDialog::setCustomColor(i, ToQt(own[size_t(i)]));
    // On Cancel the caller's colours stay as they were, even if some were changed in the dialog.
    if (!dialog.Choose())
        return {};
    for (int i = 0; i < count; i++)
        own[size_t(i)] = FromQt(QColorDialog::customColor(i));
    return FromQt(dialog.currentColor());
}
