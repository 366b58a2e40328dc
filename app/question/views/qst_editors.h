#pragma once
// The editors of one question: with a label for each key, or with a range of keys.

#include "app/common/views/key_label_editor.h"
#include "app/common/views/key_range_editor.h"

class QstSetDocument;

template <class Base>
class QstEditVw : public Base
{
public:
    explicit QstEditVw(QstSetDocument& document);

    bool Find(TMessage& message) override;
    std::vector<uint32_t> GetToolBarIds() override;

protected:
    // A turbo question is polled at once, and has no name.
    bool AsksForName() const override;
    void PrepareReturn() override;
    bool ClosesWithoutReturn() const override;

private:
    void CmTakeScale();

    QstSetDocument& Doc;
};

using QstKyLblVw = QstEditVw<KeyLabelEditor>;
using QstMaxKeyVw = QstEditVw<KeyRangeEditor>;
