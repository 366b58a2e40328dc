/*
 * Builds the default colour and font groups, each as one nested initialiser: version, set name,
 * then the clusters with their slot numbers. Assigning the whole set discards the clusters it had
 * before. Both lists have exactly 16 clusters, which is MaxClusters, so a further one would be cut
 * off on saving.
 */
#include "info/datafiles/settings/clusters.h"

void defaultColorClusters0x03(tWCLUSTERSET0x03_tag& set)
{
    // Each slot is in one group at most, so changing one group leaves the others alone. Slots such
    // as 7 and 12 are in none.
    set = {3,
           {"CRV Color Clusters"},
           {{{"A- Agenda bckgrnd"}, {0, 2, 1}},
            {{"A- Agenda text"}, {20, 21, 23, 22}},
            {{"A- Agenda borders"}, {24}},
            {{"Polling backgrounds"}, {3, 4, 5, 6, 77, 9, 10, 13, 11, 8}},
            {{"Polling text"}, {29, 34, 31, 30, 37, 38, 40, 47, 76, 46, 66, 67, 69}},
            {{"Polling borders"}, {32, 41}},
            {{"Polling counter / timer"}, {42, 43, 44, 45}},
            {{"Hide screen curtain"}, {19}},
            {{"G- Graph backgrounds"}, {16, 17, 18, 84, 85}},
            {{"G- Graph stem/title text"}, {48, 81, 82}},
            {{"G- Graph borders/frames"}, {58, 59, 57, 80}},
            {{"G- Graph data/stats"}, {49, 50}},
            {{"G- Graph axis labels"}, {54, 56, 55, 64}},
            {{"G- Graph bar labels"}, {51}},
            {{"G- Graph bars"}, {60, 61, 62, 63}},
            {{"G- Graph bar frames"}, {52, 65}}}};
}

void defaultFontClusters0x02(tWCLUSTERSET0x03_tag& set)
{
    // Eight groups are filled and eight empty ones make up the 16. The names count from 1, so
    // "Untitled 9" is at index 8.
    set = {2,
           {"CRV Font Clusters"},
           {{{"Titles & stems"}, {1, 6, 18}},
            {{"Primary audience data"}, {2, 7, 4, 10, 11, 9, 32, 29}},
            {{"Pick lists"}, {27}},
            {{"Picklist title"}, {26}},
            {{"Orienting prompt"}, {13}},
            {{"Data bar values"}, {19, 20, 17, 21}},
            {{"Data Bar Labels"}, {22, 25, 24, 23}},
            {{"Status indicators"}, {14, 15, 16, 33, 34, 35}},
            {{"Untitled 9"}, {}},
            {{"Untitled 10"}, {}},
            {{"Untitled 11"}, {}},
            {{"Untitled 12"}, {}},
            {{"Untitled 13"}, {}},
            {{"Untitled 14"}, {}},
            {{"Untitled 15"}, {}},
            {{"Untitled 16"}, {}}}};
}
