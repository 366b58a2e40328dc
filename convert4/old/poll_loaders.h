#pragma once
// What can be asked of the votes and statistics of version 4. Each answers Done, Nothing or CannotRead (see filecode).
// With a `mode` above 0 the last record with the keys of `header` is loaded, and `count` tells how many its item has;
// else the one at place -mode, and `count` is that of all.

#include "convert4/old/zt4_file.h"

#include <array>

// `values` gets `wanted` of them; -1 where the record has none.
int loadZT4RsltData(std::string_view path, int wanted, tDQMDDATAFILEHEADER_tag& fileHeader,
                    tDQMDDATARECORDHEADER_tag& header, std::vector<int16_t>& values, int& count, int mode);
int loadZT4GmdData(std::string_view path, int wanted, tDGMDDATAFILEHEADER_tag& fileHeader,
                   tDGMDDATARECORDHEADER_tag& header, std::vector<int16_t>& values, int& count, int mode);
int findZT4GmdData(std::string_view path, const tDGMDDATARECORDHEADER_tag& header); // its place, or -1

int loadZT4DisplayData(std::string_view path, tDQMDDISPLAYFILEHEADER_tag& fileHeader,
                       tDQMDDISPLAYRECORDHEADER_tag& header, tDGRAPHSTATS_tag& statistics, int& count, int mode);
int loadZT4DisplayHeader(std::string_view path, tDQMDDISPLAYFILEHEADER_tag& fileHeader);
int getZT4DspCount(std::string_view path, int criterionId);
int getZT4DspCrit(std::string_view path, std::vector<int>& criteria); // as they first appear
int getZT4DspSeries(std::string_view path, int criterionId, std::vector<int>& positions);
int getZT4DspStemSeries(std::string_view path, int criterionId, std::vector<int>& positions, std::vector<int>& itemIds);
int getZT4SumAvgs(std::string_view path, tDGRAPHSTATS_tag& statistics); // over the questions with a correct answer

struct tDGRAPHVALUES_tag
{
    int Position = 0, ItemId = 0, Kind = 0;
    std::array<float, tDGRAPHSTATS_tag::Groups> Averages = {}, Spreads = {};
    int Index = 0;
};
enum class DosSpread
{
    Diversity,
    Consensus,
    StandardDeviation,
    Variance
};
int loadZT4DisplayAvgs(std::string_view path, std::vector<tDGRAPHVALUES_tag>& values, DosSpread spread);
int loadZT4DspAvgs(std::string_view path, int criterionId, std::vector<tDGRAPHVALUES_tag>& values, DosSpread spread);
// Puts one participant's votes on a criterion into the first average of the items; -1 where there is none.
int loadZT4ParAvgs(std::string_view path, int participant, int criterionId, std::span<tDGRAPHVALUES_tag> values);
