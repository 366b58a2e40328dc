#pragma once
// What polls ask of the roster's document, which is one of these besides being a PollingDoc.

#include "records/roster.h"

#include <span>
#include <vector>

class TWindow;
struct tCONSFILTER_tag;

class PolledRoster
{
public:
    // Everybody, by position. False when the roster cannot be read.
    virtual bool LoadParticipants(std::vector<tWPARTICIPANT0x02_tag>& participants) = 0;
    // Those beyond the end of the stored roster join it.
    virtual bool StoreParticipants(const std::vector<tWPARTICIPANT0x02_tag>& participants) = 0;
    virtual bool UsesWeights() const = 0;
    virtual void LoadKeypadSettings(tWPADDEFS0x01_tag& table) = 0; // the meeting's port table
    virtual bool ReplaceKeypad(TWindow* parent) = 0;               // asks; true when somebody got another one
    virtual bool SetKeypadsFromRoster() = 0;                       // true when the document is to be saved

    // Clears the marks of those whom a consolidation leaves out, and answers how many are left.
    virtual int FilterSelection(std::span<tCONSPARSRVY_tag> selection, const tCONSFILTER_tag& filter) = 0;

protected:
    ~PolledRoster() = default;
};
