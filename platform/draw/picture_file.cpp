#include "platform/draw/picture_file.h"

#include "platform/host/files/files.h"
#include "platform/qt/bitmap.h"
#include "platform/qt/toolkit.h"

TBitmap LoadPicture(std::string_view path)
{
    constexpr int64_t LargestFile = 128 << 20;
    TFile file;
    if (file.Open(path, TFile::Access::Read) != FileError::None)
        return {};
    const int64_t length = file.Length();
    if (length <= 0 || length > LargestFile)
        return {};
    QByteArray bytes(length, 0);
    if (file.Read(bytes.data(), size_t(length)) != size_t(length))
        return {};
    Toolkit(); // finds the readers of the formats
    return BitmapOf(QImage::fromData(bytes));
}
