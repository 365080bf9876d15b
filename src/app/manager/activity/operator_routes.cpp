// Which window shows an operator's event, and which page a tab of it. Some of them this client lacks: they open nothing.
#include <span>

#include "app/manager/activity/ActiveManager.h"

namespace ActiveManager {

namespace {

// Translates the operator's numeric ids into window modules with two constant tables, one for the
// families and one for the templates of their tabs. Both lookups run through moduleOf, which
// compares ids as text and answers with an empty value when there is no row. getAloneName can also
// hand out the whole family table, which operator_events walks to find out whether a window with
// tabs is open. Nothing here keeps state, so the calls need no order, and supporting another
// window takes one more row.
struct Route {
    // Unique within its table: the first match wins, so a second row with the same id would not be
    // reached. The two tables are searched separately, and a number in one has no bearing on the
    // other.
    int id;
    // Not unique: families 5000 and 6000 both open Panel_qdhd_base, and templates 33 and 35 share
    // Panel_qdhd_xbfzg. A window's name therefore does not lead back to a single id.
    const char* module;
};

// clang-format off
constexpr Route kFamilies[] = {
    {5000, "Panel_qdhd_base"},      {5001, "Panel_pmh_base"},       {6000, "Panel_qdhd_base"},      {6001, "Panel_yyhd_sjzp"},
    {6004, "Panel_flsxc_base"},     {6005, "Panel_flps_base"},      {6006, "Panel_hqsd_base"},      {8001, "Panel_yyhd_gbfl"},
    {8002, "Panel_yyhd_zsffl"},     {8003, "Panel_yyhd_zsndj"},     {8004, "Panel_yyhd_sjzp"},      {8005, "Panel_yyhd_hwzl"},
    {8006, "Panel_yyhd_xbsd"},      {8007, "Panel_yyhd_aefg"},      {8008, "Panel_yyhd_zsdb"},      {8009, "Panel_yyhd_zcjb"},
    {8010, "Panel_yyhd_llbt"},      {8012, "Panel_yyhd_yjcf"},      {8013, "Panel_yyhd_fxgz"},      {8014, "Panel_yyhd_ygys"},
    {8015, "Panel_yyhd_xbsd_geren"},{8016, "Panel_yyhd_rymb"},      {8017, "Panel_yyhd_jxfl"},      {8018, "Panel_yyhd_xnkj"},
    {8019, "Panel_yyhd_xhlc"},      {8020, "Panel_yyhd_ymzq"},      {8021, "Panel_yyhd_sdxb"},      {8022, "Panel_yyhd_xszc"},
    {8023, "Panel_yyhd_xhzg"},
};
// clang-format on

// clang-format off
constexpr Route kTemplates[] = {
    {1, "Panel_qdhd_hyzp"},         {2, "Panel_qdhd_czdl"},         {4, "Panel_qdhd_sztm"},         {5, "Panel_qdhd_xsxb"},
    {6, "Panel_qdhd_smsc"},         {7, "Panel_qdhd_xsqg"},         {8, "Panel_qdhd_xbfl"},         {9, "Panel_qdhd_cfsd"},
    {10, "Panel_qdhd_qfqd"},        {12, "Panel_sjfl_mfzh"},        {13, "Panel_qjcj_ljdb"},        {15, "Panel_qdhd_xfph"},
    {16, "Panel_zsjj_sglj"},        {17, "Panel_qdhd_ljcz"},        {18, "Panel_jqsf_czlb"},        {20, "Panel_qdhd_7_wxhl"},
    {21, "Panel_qdhd_xfjf"},        {24, "Panel_qdhd_7_xsbg"},      {25, "Panel_qdhd_7_lajj"},      {26, "Panel_qdhd_qfboss"},
    {28, "Panel_qdhd_czfb"},        {29, "Panel_yyhd_gbfl"},        {30, "Panel_qdhd_zcsz"},        {33, "Panel_qdhd_xbfzg"},
    {34, "Panel_qdhd_cjlb"},        {35, "Panel_qdhd_xbfzg"},       {36, "Panel_qdhd_qfzl"},        {37, "Panel_qdhd_qfmrcz"},
    {38, "Panel_qdhd_qfccl"},       {39, "Panel_qdhd_7_qdyl"},      {40, "Panel_qdhd_7_mrcz"},      {41, "Panel_qdhd_7_qxdh"},
    {42, "Panel_qdhd_7_szzg"},      {43, "Panel_qdhd_7_mgbx"},      {44, "Panel_qdhd_7_jfdh"},      {45, "Panel_zshd_dbcz"},
    {46, "Panel_zshd_zszk"},        {47, "Panel_zsjj_szgm"},        {48, "Panel_zsjj_szbg"},        {49, "Panel_zsjj_czhl"},
    {50, "Panel_jqsf_bosslb"},      {51, "Panel_sjfl_cjlb"},        {52, "Panel_sjfl_jrxb"},        {53, "Panel_sjfl_sjdh"},
    {54, "Panel_bfzs_bfzs"},        {55, "Panel_bfjj_hytz"},        {56, "Panel_cydg_chzg"},        {57, "Panel_cwsz_zcsz"},
    {58, "Panel_xbhd_xsxb"},        {61, "Panel_qjcj_bzsc"},        {62, "Panel_qjcj_jzyl"},        {63, "Panel_qjcj_dlzf"},
    {64, "Panel_qjcj_ssml"},        {65, "Panel_qjcj_xfzp"},        {66, "Panel_qjcj_hlg"},         {67, "Panel_qjcj_lccc"},
    {68, "Panel_qjcj_czph"},        {70, "Panel_qdhd_zjd"},         {71, "Panel_qdhd_bjjfdh"},      {72, "Panel_qdhd_jfzkq"},
    {73, "Panel_qdhd_hbll"},        {74, "Panel_lyhg_hgdl"},        {75, "Panel_lyhg_tzjh"},        {76, "Panel_lyhg_zhfl"},
    {77, "Panel_lyhg_hgfl"},        {78, "Panel_lyhg_djzs"},        {80, "Panel_qdhd_yssz"},        {81, "Panel_pmh_pmh"},
    {82, "Panel_pmh_pmsc"},         {83, "Panel_pmh_jspm"},         {84, "Panel_qdhd_lcdbz"},       {85, "Panel_mvhd_wxhlg"},
    {86, "Panel_mvhd_mvzg"},        {87, "Panel_mvhd_mvqd"},        {89, "Panel_flsxc_fu"},         {91, "Panel_flsxc_lu"},
    {92, "Panel_flsxc_shou"},       {93, "Panel_flsxc_xi"},         {94, "Panel_flsxc_cai"},        {95, "Panel_qdhd_ddxb"},
    {96, "Panel_qdhd_tjhl"},        {104, "Panel_flps_flzp"},       {105, "Panel_flps_zklb"},       {106, "Panel_flps_czfl"},
    {107, "Panel_flps_jfsj"},       {108, "Panel_flps_sjsj"},       {113, "Panel_znq_ssml"},        {114, "Panel_qdhd_zzjf"},
    {115, "Panel_bbly_jxmh"},       {116, "Panel_bbly_yzsg"},       {117, "Panel_bbly_lyjk"},       {118, "Panel_bbly_hzdj"},
    {119, "Panel_hqsd_xrdz"},       {120, "Panel_hqsd_sdwb"},       {121, "Panel_hqsd_sdsc"},       {122, "Panel_hqsd_mrqd"},
    {123, "Panel_hqsd_ljcz"},
};
// clang-format on

Value moduleOf(std::span<const Route> routes, const Value& id) {
    // The comparison is between texts, so the id must read exactly like the decimal number: 8001
    // is found, 08001 is not.
    const std::string wanted = id.str();
    for (const Route& route : routes)
        if (std::to_string(route.id) == wanted) return route.module;
    // Family 8011 and template 3 have no row and end here. The empty answer lets an event be
    // stored without a window instead of failing.
    return {};
}

}  // namespace

Value getAloneName(const Value& family) {
    // With a family given, the answer is one module name; without one, it is the whole table.
    // Callers have to expect the kind of value that matches their argument.
    if (family) return moduleOf(kFamilies, family);
    Value all = Record{};
    // The keys are the family ids, and dealMsgYunYing1356 compares them as numbers with the first
    // single window, so they must stay numeric.
    for (const Route& route : kFamilies) all.set(route.id, route.module);
    // Built anew for this call, so a caller changing it leaves the constant table as it was.
    return all;
}

// Has no form for the whole table: a missing id is looked up like another and finds nothing.
Value getPanelName(const Value& chrId) { return moduleOf(kTemplates, chrId); }

}  // namespace ActiveManager
